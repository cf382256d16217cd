#pragma once

// The number of the error that a piece of work ends with, 0 without one.
template <class Error, class Work>
int errorOf(Work work) {
    try {
        work();
    } catch (const Error& error) {
        return error.number;
    }
    return 0;
}
