/*
 * Keeps one record per account service and makes the local record follow the name and photo of the
 * others. The constructor loads the records from a single save node and then subscribes to their
 * events. A change in any record is passed on as OnChange, and a non-empty name or photo is also
 * written to the local record. Serialize merges the records back into one flat node, where their
 * key prefixes keep them apart.
 */
#include "world/player/SocialConnect.h"

#include <stdexcept>

namespace game {

SocialConnect::SocialConnect(const NodePtr& save) {
    _data.emplace_back(TypeSocial::Facebook, std::make_unique<FbSocialData>(save));
    _data.emplace_back(TypeSocial::GameCenter, std::make_unique<GcSocialData>(save));
    _data.emplace_back(TypeSocial::GPGS, std::make_unique<GPGSSocialData>(save));
    _data.emplace_back(TypeSocial::Vk, std::make_unique<VkSocialData>(save));
    _data.emplace_back(TypeSocial::Local, std::make_unique<LocalSocialData>(save));
    for (const auto& [type, record] : _data) {
        record->OnChanged.Add<&SocialConnect::OnChangedData>(this);
        record->OnChangeName.Add<&SocialConnect::OnChangeName>(this);
        record->OnChangePhotoUrl.Add<&SocialConnect::OnChangedPhotoUrl>(this);
    }
}

SocialData* SocialConnect::Find(TypeSocial type) const {
    // Types without a record, such as Twitter and None, fall through to null. Data() turns that
    // into an exception, GetId() into an empty id.
    for (const auto& [recordType, record] : _data) {
        if (recordType == type) return record.get();
    }
    return nullptr;
}

SocialData& SocialConnect::Data(TypeSocial type) const {
    if (SocialData* record = Find(type)) return *record;
    throw std::out_of_range("no account record for service " + std::to_string(static_cast<int>(type)));
}

std::string SocialConnect::GetId(TypeSocial type) const {
    const SocialData* record = Find(type);
    return record ? record->Uid() : "";
}

void SocialConnect::OnChangeName(const std::string& name) {
    // An empty name is skipped, so clearing a linked account leaves the last name in the local
    // record. The copy cannot loop: the local SetName raises OnChanged but not OnChangeName.
    if (!name.empty()) SetName(name);
}

void SocialConnect::OnChangedPhotoUrl(const std::string& url) {
    if (!url.empty()) SocialInfo().SetPhotoUrl(url);
}

NodePtr SocialConnect::Serialize() const {
    NodePtr node = JsonNode::Make();
    for (const auto& [type, record] : _data) {
        const NodePtr keys = record->Serialize();
        for (const JsonEntry& entry : *keys) node->Set(entry.Key(), entry.Value());
    }
    return node;
}

}  // namespace game
