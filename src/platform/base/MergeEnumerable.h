#pragma once

#include <iterator>

namespace platform {

/// A view of two ranges of one type, one after the other. It refers to them, so each loop sees their current
/// elements.
///
///     for (const auto& part : MergeEnumerable(equip.InventoryParts(), bags.InventoryParts())) …
template <class Range>
class MergeEnumerable {
 public:
    MergeEnumerable(const Range& first [[clang::lifetimebound]], const Range& second [[clang::lifetimebound]])
        : _first(first), _second(second) {}

    class Enumerator {
     public:
        Enumerator(const Range& first, const Range& second)
            : _current(std::begin(first)), _end(std::end(first)), _next(&second) {
            SkipFinishedRange();
        }
        decltype(auto) operator*() const { return *_current; }
        Enumerator& operator++() {
            ++_current;
            SkipFinishedRange();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return _current == _end; }

     private:
        void SkipFinishedRange() {
            if (_current != _end || !_next) return;
            _current = std::begin(*_next);
            _end = std::end(*_next);
            _next = nullptr;
        }

        decltype(std::begin(std::declval<const Range&>())) _current, _end;
        const Range* _next;
    };

    Enumerator GetEnumerator() const { return {_first, _second}; }
    Enumerator begin() const { return GetEnumerator(); }
    std::default_sentinel_t end() const { return {}; }

 private:
    const Range& _first;
    const Range& _second;
};

}  // namespace platform
