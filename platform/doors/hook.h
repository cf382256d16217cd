#pragma once
#include <concepts>
#include <functional>

// A function that is called here and filled in by a higher folder, which this code may not include: mostly to
// reach a window. It is never empty, so a caller needn't test it. Its declaration says what happens as long
// as nobody has filled it in.
//
//     Hook<void()> refreshChart = doesNothing;
//     Hook<bool()> askLogin = answersNo;
template <class Signature>
class Hook;

template <class Result, class... Arguments>
class Hook<Result(Arguments...)> {
  public:
    // Takes no null pointer and no std::function, which might be empty.
    template <std::invocable<Arguments...> Work>
    requires(!std::same_as<Work, Hook> && !requires(Work work) { work.target_type(); }) Hook(Work work)
        : work(std::move(work)) {}

    Result operator()(Arguments... arguments) const { return work(std::forward<Arguments>(arguments)...); }

  private:
    std::function<Result(Arguments...)> work;
};

inline constexpr auto doesNothing = [](const auto&...) {};
inline constexpr auto answersNo = [](const auto&...) { return false; };
