/*
 * Gives each distinct key text one permanent JsonKey, so that equal keys share an address. A
 * lookup first searches the current table without locking, and only an unknown text takes the
 * store's mutex, where it is searched again and then added. Keys and tables are carved from the
 * same blocks, and a full table is replaced by a doubled copy published through one atomic
 * pointer.
 */
#include "platform/json/JsonKey.h"

#include <algorithm>
#include <memory>
#include <mutex>
#include <new>
#include <stdexcept>
#include <utility>
#include <vector>

namespace platform {

constinit std::atomic<const JsonKey::Table*> JsonKey::_table = nullptr;

/// Interns new keys, under a lock.
struct JsonKeyStore {
    using Key = JsonKey;
    using Table = JsonKey::Table;
    using Slot = JsonKey::Slot;

    std::mutex lock;
    size_t count = 0;
    std::vector<std::unique_ptr<char[]>> blocks;  // arena for keys and tables; never freed
    char* free = nullptr;
    size_t left = 0;

    char* Allocate(size_t size) {
        constexpr size_t Block = 64 * 1024, Alignment = alignof(Slot);
        // Rounds up so that the next piece starts aligned too: with an alignment of 8, 13 bytes
        // take 16.
        size = (size + Alignment - 1) / Alignment * Alignment;
        if (size > left) {
            left = std::max(size, Block);
            blocks.push_back(std::make_unique_for_overwrite<char[]>(left));
            free = blocks.back().get();
        }
        left -= size;
        return std::exchange(free, free + size);
    }

    const Table* Grow(const Table* old) {
        // The size stays a power of two, so `hash & mask` can pick any slot.
        const size_t size = old ? (old->mask + 1) * 2 : 4096;
        auto* table = new (Allocate(sizeof(Table) + size * sizeof(Slot))) Table{size - 1};
        std::uninitialized_value_construct_n(table->Slots(), size);
        for (size_t i = 0; old && i <= old->mask; ++i) {
            const Key* key = old->Slots()[i].load(std::memory_order_relaxed);
            if (key) table->Find(key->Text(), key->Hash()).store(key, std::memory_order_relaxed);
        }
        // Release order makes the filled slots visible to a reader before the table itself.
        Key::_table.store(table, std::memory_order_release);
        return table;
    }

    const Key* Make(std::string_view text) {
        if (text.size() > UINT32_MAX) throw std::length_error("a key of more than 4 GB");
        const std::lock_guard guard(lock);
        const Table* table = Key::_table.load(std::memory_order_relaxed);
        // Keeps empty slots in the table, without which a search for an absent key would never
        // end. With 4096 slots, the 2049th key triggers the growth to 8192.
        if (!table || count * 2 > table->mask) table = Grow(table);
        const uint32_t hash = Key::HashOf(text);
        Slot& slot = table->Find(text, hash);
        const Key* key = slot.load(std::memory_order_relaxed);
        if (key) return key;  // another thread was faster
        key = new (Allocate(sizeof(Key) + text.size())) Key(text, hash);
        // Stored only once the key is fully built, since readers without the lock may follow the
        // pointer at once.
        slot.store(key, std::memory_order_release);
        ++count;
        return key;
    }
};

const JsonKey* JsonKey::Make(std::string_view text) {
    if (const JsonKey* known = Find(text)) return known;
    static JsonKeyStore& store = *new JsonKeyStore;  // leaked: static nodes may outlive it
    return store.Make(text);
}

}  // namespace platform
