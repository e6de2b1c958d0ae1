/*
 * Holds the one factory of the process and finds creators by family, then by key. Init must run
 * before Factory; TryFind answers null for an unknown row, and Find turns that into an error.
 */
#include "design/Factory.h"

namespace game {
namespace {
std::unique_ptr<const FactoryBuilder> instance;
}

FactoryBuilder::AnyFunction FactoryBuilder::TryFind(std::type_index family, std::string_view key) const {
    const auto rows = _families.find(family);
    if (rows == _families.end()) return nullptr;
    const auto row = rows->second.creators.find(key);
    return row == rows->second.creators.end() ? nullptr : row->second;
}

FactoryBuilder::AnyFunction FactoryBuilder::Find(const std::type_info& family, std::string_view key) const {
    if (const AnyFunction create = TryFind(family, key)) return create;
    throw std::invalid_argument("no class of " + TypeName(family) + " has the type \"" + std::string(key) +
                                "\"");
}

const FactoryBuilder& FactoryManager::Factory() {
    if (!instance) throw std::logic_error("the factory was used before it was filled");
    return *instance;
}

// The new factory is filled before it replaces the old one, so an exception from registerRows
// leaves the old one in place. A later Init destroys the previous factory, and references to it
// become invalid.
void FactoryManager::Init(void (*registerRows)(FactoryBuilder&)) {
    auto factory = std::make_unique<FactoryBuilder>();
    registerRows(*factory);
    instance = std::move(factory);
}

}  // namespace game
