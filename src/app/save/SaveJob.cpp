/*
 * Turns the copied document into slot content and replaces the slot file with it; a failed write
 * ends the job with an exception.
 */
#include "app/save/SaveJob.h"

#include "app/save/SaveRing.h"
#include "platform/base/SafeFile.h"

#include <stdexcept>

namespace game {

SaveJob::SaveJob(const NodePtr& document, std::filesystem::path slot, const std::atomic<int>* changeCounter)
    : _saveData(document), _filePath(std::move(slot)), _changeCounter(changeCounter) {}

void SaveJob::ThreadFunction() {
    const int changesBefore = _changeCounter ? _changeCounter->load() : 0;
    const std::string json = WriteJson(_saveData.Restore());
    // Tested before anything is encoded or written, so an overtaken job leaves the slot as it was.
    if (_changeCounter && _changeCounter->load() != changesBefore) return;
    _result = SaveRing::Encode(json);
    if (!ReplaceFile(_filePath, _result)) throw std::runtime_error("the save could not be written");
}

}  // namespace game
