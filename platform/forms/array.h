#pragma once
#include <QStringList>
#include <stdexcept>
#include <string>
#include <vector>

// The controls that share a name, by their index. There may be gaps.
//
//   for (auto [type, box] : rates) box.setText(...);
template <class T>
class Controls {
  public:
    struct Entry {
        int index;
        T& control;
    };

    void add(int index, T& control) { entries.push_back({index, control}); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    T& operator[](int index) const {
        for (const Entry& entry : entries)
            if (entry.index == index) return entry.control;
        throw std::logic_error("no control with the index " + std::to_string(index));
    }

    QStringList texts() const {
        QStringList all;
        for (const Entry& entry : entries) all.append(entry.control.text());
        return all;
    }

    // Of options: the index of the one that is chosen. -1: none.
    int chosen() const {
        for (const Entry& entry : entries)
            if (entry.control.isChecked()) return entry.index;
        return -1;
    }
    void choose(int index) const {
        for (const Entry& entry : entries) entry.control.setChecked(entry.index == index);
    }

  private:
    std::vector<Entry> entries;
};
