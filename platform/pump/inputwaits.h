#pragma once

// While one lives, pumping handles neither keys nor clicks: all of them wait, in their order, until the work
// is done.
class InputWaits {
  public:
    InputWaits();
    ~InputWaits();
    InputWaits(const InputWaits&) = delete;

  private:
    const int outer;
};
