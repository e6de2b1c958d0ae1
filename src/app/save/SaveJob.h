#pragma once

#include "design/Namespace.h"
#include "platform/json/JsonSnapshot.h"
#include "platform/scene/ThreadedJob.h"

#include <atomic>
#include <filesystem>

namespace game {

/// Serialises, compresses and writes one save on a worker thread.
class SaveJob final : public ThreadedJob {
 public:
    /// Copies the document, since the main thread goes on changing it. With a `changeCounter`, a job during
    /// which it changes is overtaken and writes nothing.
    SaveJob(const NodePtr& document, std::filesystem::path slot, const std::atomic<int>* changeCounter);

    /// The slot's content, also when writing it failed; empty when the job was overtaken.
    const std::string& GetResult() const { return _result; }

 private:
    void ThreadFunction() override;

    JsonSnapshot _saveData;
    std::filesystem::path _filePath;
    const std::atomic<int>* _changeCounter;
    std::string _result;
};

}  // namespace game
