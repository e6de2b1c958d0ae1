#pragma once

#include "design/Namespace.h"
#include "platform/json/Json.h"

#include <deque>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace game {

/// The save files of one data folder: a ring of five slot files and an index that names them. Main thread
/// only.
///
/// The index "asn.fdat" holds one slot name per line. The first line, the head, is the newest save; a new
/// save goes into the second line's slot, and the head then moves to the end. So the last line is the second
/// newest save and the second line the oldest. "old_asn.fdat" is the previous index.
///
/// A slot is replaced atomically and the index is written only afterwards, so a crash at any point leaves the
/// last committed save in place. An index that is behind does no harm: the newest save is found by its
/// "last_save_ts", which rises with each.
class SaveRing {
 public:
    static constexpr size_t MaxSave = 5;
    /// Receives faults that the ring recovered from or could not act on, by error-report name.
    using FaultHandler = std::function<void(std::string_view name, const std::string& message)>;

    /// A slot that is not empty, or the newest one that should not be.
    struct Save {
        std::string slot;
        NodePtr document;  ///< null when it cannot be read or decoded
        double time = 0;   ///< "last_save_ts"; without a document, that of the next older save
    };

    /// Reads the index. Without a usable one the ring is rebuilt from the slot files, or created. An index
    /// that names a missing slot belongs to other files, as after a half-finished copy, and is not usable.
    SaveRing(std::filesystem::path folder, FaultHandler onFault);

    /// Newest first. Empty only when nothing was ever saved.
    std::vector<Save> Read() const;
    /// The newest save that decodes; null when there is none.
    NodePtr ReadNewest() const;
    /// The game goes on from `saves[taken]`, which becomes the head. The newer ones, which could not be used,
    /// are renamed to SLOT.broken.
    void Continue(const std::vector<Save>& saves, size_t taken);
    std::filesystem::path HeadSlot() const { return PathOf(_queue.front()); }
    /// Where the next save is to be written.
    std::filesystem::path NextSlot() const { return PathOf(_queue[1]); }
    /// NextSlot has been written: makes it the head and writes the index.
    void Commit();
    /// Starts a ring of five empty slots. The old slot files stay on disk.
    void Reset();

    /// A slot's content: Base64 of the LZ4 block of the JSON text.
    static std::string Encode(std::string_view json);
    /// The JSON text, also of uncompressed content; empty when the content is no Base64.
    static std::string DecodeText(std::string_view content);
    /// Null unless the content holds a JSON object.
    static NodePtr Decode(std::string_view content);

 private:
    std::filesystem::path PathOf(const std::string& name) const { return _folder.string() + name; }
    bool ReadIndex(const char* name);
    bool RebuildFromSlots();
    std::vector<Save> ReadSlots(const std::vector<std::string>& newestFirst) const;
    /// A ring of these saves, newest first, in which unused slots come next.
    void Arrange(const std::vector<Save>& saves);
    void FillWithNewSlots(size_t count = MaxSave);
    void Rotate();
    void WriteIndex() const;

    std::filesystem::path _folder;
    FaultHandler _onFault;
    std::deque<std::string> _queue;  // slot names with their leading "/", head first
};

}  // namespace game
