#pragma once

#include "design/ReferenceSection.h"

namespace game {

/// A cached lookup of a description by id, for hot paths. It is repeated only when the table changes, so the
/// link survives a reload of the design data.
template <class T>
class DescriptionLink {
 public:
    explicit DescriptionLink(std::string id) : _id(std::move(id)) {}

    const std::string& Id() const { return _id; }
    /// Throws for an unknown id.
    const T& In(const Descriptions<T>& table) const {
        if (_table != table.Number()) {
            _found = &table[_id];
            _table = table.Number();
        }
        return *_found;
    }
    /// Evaluates `call(entry)`; an error in it names the entry.
    template <class Call>
    auto Evaluate(const ReferenceTable<T>& section, Call&& call) const {
        const T& entry = In(section());
        return AtPlace(section.Key(), _id, [&] { return call(entry); });
    }

 private:
    std::string _id;
    mutable uint64_t _table = 0;  // serial number of the cached table
    mutable const T* _found = nullptr;
};

}  // namespace game
