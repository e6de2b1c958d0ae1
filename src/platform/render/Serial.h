#pragma once

namespace platform {

/// A number that no other thing has, growing by age. Drawing sorts by it, so that equal things come together
/// and the order is the same in every run, which addresses would not give. A copy gets a number of its own.
class Serial {
 public:
    Serial() = default;
    Serial(const Serial&) {}
    Serial& operator=(const Serial&) { return *this; }
    int Number() const { return _number; }
    void Renew() { _number = Next(); }

 private:
    static int Next() {
        static int last = 0;
        return ++last;
    }
    int _number = Next();
};

}  // namespace platform
