#pragma once

namespace platform {

/// Unique, increasing id. Draw calls sort by it because, unlike addresses, it is the same in every run. A
/// copy gets a new id.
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
