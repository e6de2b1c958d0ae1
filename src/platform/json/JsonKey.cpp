#include "platform/json/JsonKey.h"

#include <atomic>
#include <cstring>
#include <memory>
#include <mutex>
#include <new>
#include <stdexcept>
#include <vector>

namespace platform {
namespace {

using Slot = std::atomic<const JsonKey*>;

/// Open addressing, at most half full. Readers take no lock: a slot only ever changes from empty to a key,
/// and a table that was outgrown stays for those who are still reading it.
struct Table {
    explicit Table(size_t size) : mask(size - 1), slots(new Slot[size]()) {}

    /// The slot of the text, or the empty one where it belongs.
    Slot& Find(std::string_view text, uint32_t hash) const {
        for (size_t at = hash & mask;; at = (at + 1) & mask) {
            const JsonKey* key = slots[at].load(std::memory_order_acquire);
            if (!key || (key->hash == hash && key->Text() == text)) return slots[at];
        }
    }

    size_t mask;
    std::unique_ptr<Slot[]> slots;
};

struct Keys {
    std::mutex lock;  // for everything but `current`
    std::vector<std::unique_ptr<Table>> tables;
    size_t count = 0;
    std::vector<std::unique_ptr<char[]>> blocks;
    char* free = nullptr;
    size_t left = 0;
    std::atomic<const Table*> current;

    Keys() { Grow(4096); }

    void Grow(size_t size) {
        auto table = std::make_unique<Table>(size);
        if (!tables.empty()) {
            const Table& old = *tables.back();
            for (size_t i = 0; i <= old.mask; ++i) {
                const JsonKey* key = old.slots[i].load(std::memory_order_relaxed);
                if (key) table->Find(key->Text(), key->hash).store(key, std::memory_order_relaxed);
            }
        }
        current.store(table.get(), std::memory_order_release);
        tables.push_back(std::move(table));
    }

    const JsonKey* Store(std::string_view text, uint32_t hash) {
        constexpr size_t Block = 64 * 1024;
        const size_t size = (sizeof(JsonKey) + text.size() + alignof(JsonKey) - 1) & ~(alignof(JsonKey) - 1);
        if (size > left) {
            left = std::max(size, Block);
            blocks.push_back(std::make_unique_for_overwrite<char[]>(left));
            free = blocks.back().get();
        }
        auto* key = new (free) JsonKey{hash, static_cast<uint32_t>(text.size())};
        std::memcpy(free + sizeof(JsonKey), text.data(), text.size());
        free += size;
        left -= size;
        return key;
    }
};

Keys& AllKeys() {
    static Keys& keys = *new Keys;  // never destroyed: nodes in other static objects may outlive any order
    return keys;
}

template <class T>
uint64_t Load(const char* from) {
    T value;
    std::memcpy(&value, from, sizeof value);
    return value;
}

uint32_t Hash(std::string_view text) {
    constexpr uint64_t Factor = 0x9E3779B97F4A7C15;
    const char* at = text.data();
    size_t left = text.size();
    uint64_t hash = left;
    const auto mix = [&](uint64_t bits) {
        hash = (hash ^ bits) * Factor;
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

}  // namespace

const JsonKey* JsonKey::Find(std::string_view text) {
    return AllKeys()
        .current.load(std::memory_order_acquire)
        ->Find(text, Hash(text))
        .load(std::memory_order_acquire);
}

const JsonKey* JsonKey::Make(std::string_view text) {
    if (const JsonKey* known = Find(text)) return known;
    if (text.size() > UINT32_MAX) throw std::length_error("a key of more than 4 GB");
    Keys& keys = AllKeys();
    std::lock_guard guard(keys.lock);
    if (++keys.count * 2 > keys.tables.back()->mask) keys.Grow((keys.tables.back()->mask + 1) * 2);
    const uint32_t hash = Hash(text);
    Slot& slot = keys.tables.back()->Find(text, hash);
    const JsonKey* key = slot.load(std::memory_order_relaxed);
    if (!key) slot.store(key = keys.Store(text, hash), std::memory_order_release);
    return key;
}

}  // namespace platform
