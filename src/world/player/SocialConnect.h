#pragma once

#include "world/player/SocialData.h"
#include "world/player/TypeSocial.h"

#include <memory>
#include <utility>
#include <vector>

namespace game {

/// The outside accounts that are linked to the profile, one record per service. Owned by `Player`.
class SocialConnect : public Tracked, public ISerializableNode {
 public:
    explicit SocialConnect(const NodePtr& save);

    /// A service without a record is an error.
    SocialData& Data(TypeSocial type) const;
    /// The local record.
    SocialData& SocialInfo() const { return Data(TypeSocial::Local); }

    void UpdateSocialData(TypeSocial type, const NodePtr& node) { Data(type).UpdateData(node); }
    void ClearSocialData(TypeSocial type) { Data(type).Clear(); }
    /// Empty when no account of the service is linked.
    std::string GetId(TypeSocial type) const;
    bool IsSocialConnected(TypeSocial type) const { return !GetId(type).empty(); }
    bool IsValidId(TypeSocial type, std::string_view id) const { return !id.empty() && GetId(type) == id; }

    void SetName(const std::string& name) { SocialInfo().SetName(name); }
    /// Sets the country.
    void SetCounty(const std::string& country) { SocialInfo().SetCountry(country); }
    void SetDevice(const std::string& device) { SocialInfo().SetDevice(device); }
    /// Tokens are deliberately not stored.
    void SetToken(const std::string&) {}

    /// A snapshot.
    NodePtr Serialize() const override;

    Event<> OnChange;

 private:
    SocialData* Find(TypeSocial type) const;
    void OnChangedData(const std::string&, const std::string&) { OnChange.Raise(); }
    void OnChangeName(const std::string& name);
    void OnChangedPhotoUrl(const std::string& url);

    std::vector<std::pair<TypeSocial, std::unique_ptr<SocialData>>> _data;  // in save order
};

}  // namespace game
