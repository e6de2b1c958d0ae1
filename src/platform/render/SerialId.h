#pragma once

namespace platform {

/// A number that no other thing has, growing by age. Drawing sorts by it, so that equal things come together
/// and the order is the same in every run, which addresses would not give. A copy gets a number of its own.
class SerialId {
 public:
    SerialId() = default;
    SerialId(const SerialId&) {}
    SerialId& operator=(const SerialId&) { return *this; }
    int Id() const { return _id; }
    void Renew() { _id = Next(); }

 private:
    static int Next() {
        static int last = 0;
        return ++last;
    }
    int _id = Next();
};

}  // namespace platform
