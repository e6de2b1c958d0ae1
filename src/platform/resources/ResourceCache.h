#pragma once

#include "platform/resources/Resources.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace platform {

/// The loaded assets of one kind by path. `Resources::ReleaseUnused` evicts those that nobody else holds. A
/// cache is a static variable, since it stays registered there.
template <class T>
class ResourceCache {
 public:
    ResourceCache() {
        Resources::OnReleaseUnused(
            [this] { std::erase_if(_assets, [](const auto& it) { return it.second.use_count() == 1; }); });
    }
    ResourceCache(const ResourceCache&) = delete;
    ResourceCache& operator=(const ResourceCache&) = delete;

    /// Null when it is not loaded.
    std::shared_ptr<const T> Find(std::string_view path) const {
        const auto known = _assets.find(path);
        return known == _assets.end() ? nullptr : known->second;
    }
    /// Returns the asset.
    std::shared_ptr<const T> Add(std::string_view path, std::shared_ptr<const T> asset) {
        return _assets.emplace(path, std::move(asset)).first->second;
    }

 private:
    std::map<std::string, std::shared_ptr<const T>, std::less<>> _assets;
};

}  // namespace platform
