#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <string_view>

namespace platform {

/// An interned key string, kept for the life of the program, so that keys compare by address. Thread-safe.
class JsonKey {
 public:
    std::string_view Text() const { return {reinterpret_cast<const char*>(this + 1), _length}; }
    uint32_t Hash() const { return _hash; }

    /// Null if the key was never interned.
    static const JsonKey* Find(std::string_view text);
    static const JsonKey* Make(std::string_view text);

 private:
    friend struct JsonKeyStore;
    using Slot = std::atomic<const JsonKey*>;

    /// Open addressing, at most half full; the slots follow in memory. Reads are lock-free: a slot only
    /// changes from empty to a key, and outgrown tables are kept for readers still in them.
    struct Table {
        size_t mask;
        Slot* Slots() const { return reinterpret_cast<Slot*>(const_cast<Table*>(this) + 1); }
        /// The slot of the text, or the empty one where it belongs.
        Slot& Find(std::string_view text, uint32_t hash) const;
    };

    JsonKey(std::string_view text, uint32_t hash) : _hash(hash), _length(static_cast<uint32_t>(text.size())) {
        std::memcpy(static_cast<void*>(this + 1), text.data(), text.size());
    }
    bool Is(std::string_view text, uint32_t hash) const {
        return _hash == hash && _length == text.size() && SameBytes(Text().data(), text.data(), text.size());
    }

    template <class Word>
    static uint64_t Load(const char* from) {
        Word word;
        std::memcpy(&word, from, sizeof word);
        return word;
    }
    static uint32_t HashOf(std::string_view text);
    static bool SameBytes(const char* a, const char* b, size_t size);

    static constinit std::atomic<const Table*> _table;  // null until there is a first key

    uint32_t _hash;
    uint32_t _length;
    // the text follows
};

// Lookup by key is the hot path of the rules and keys are short, so hashing and comparison are inline and
// work on eight bytes at a time.

inline uint32_t JsonKey::HashOf(std::string_view text) {
    const char* at = text.data();
    size_t left = text.size();
    uint64_t hash = left;
    const auto mix = [&](uint64_t bits) {
        hash = (hash ^ bits) * 0x9E3779B97F4A7C15;
        hash ^= hash >> 32;
    };
    for (; left > 8; at += 8, left -= 8) mix(Load<uint64_t>(at));
    if (left >= 4) {
        mix(Load<uint32_t>(at) << 32 | Load<uint32_t>(at + left - 4));
    } else if (left > 0) {
        mix(Load<uint8_t>(at) << 16 | Load<uint8_t>(at + left / 2) << 8 | Load<uint8_t>(at + left - 1));
    }
    return static_cast<uint32_t>(hash);
}

inline bool JsonKey::SameBytes(const char* a, const char* b, size_t size) {
    if (size > 16) return std::memcmp(a, b, size) == 0;
    if (size >= 8)
        return Load<uint64_t>(a) == Load<uint64_t>(b) &&
               Load<uint64_t>(a + size - 8) == Load<uint64_t>(b + size - 8);
    if (size >= 4)
        return Load<uint32_t>(a) == Load<uint32_t>(b) &&
               Load<uint32_t>(a + size - 4) == Load<uint32_t>(b + size - 4);
    return size == 0 || (a[0] == b[0] && a[size / 2] == b[size / 2] && a[size - 1] == b[size - 1]);
}

inline JsonKey::Slot& JsonKey::Table::Find(std::string_view text, uint32_t hash) const {
    for (size_t at = hash & mask;; at = (at + 1) & mask) {
        Slot& slot = Slots()[at];
        const JsonKey* key = slot.load(std::memory_order_acquire);
        if (!key || key->Is(text, hash)) return slot;
    }
}

inline const JsonKey* JsonKey::Find(std::string_view text) {
    const Table* table = _table.load(std::memory_order_acquire);
    return table ? table->Find(text, HashOf(text)).load(std::memory_order_acquire) : nullptr;
}

}  // namespace platform
