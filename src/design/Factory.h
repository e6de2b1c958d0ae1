#pragma once

#include "design/Namespace.h"
#include "platform/base/TypeName.h"

#include <concepts>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
#include <vector>

namespace game {

/// Creates the object that a type key of the design data names. The classes of one interface form a family,
/// and the interface declares their constructor signature:
///
///     class IRequirement : public ITyped {
///      public:
///         using Creation = std::unique_ptr<IRequirement>(const NodePtr& node);
///
///     factory.AddVariant<IRequirement, AndRequirement>("and");
///     auto requirement = factory.Build<IRequirement>("and", node);
///
/// Filled once at start-up, then read-only. Keys are per family; the last registration of a key wins.
class FactoryBuilder {
 public:
    template <class Family, std::derived_from<Family> Class>
    void AddVariant(std::string_view key) {
        const auto create = &Creator<Class, typename Family::Creation>::Create;
        FamilyRows& family = _families[typeid(Family)];
        if (family.name.empty()) family.name = TypeName<Family>();
        if (!family.creators.insert_or_assign(std::string(key), reinterpret_cast<AnyFunction>(create))
                 .second) {
            _duplicates.emplace_back(family.name, key);
        }
    }

    /// Always a new object; an unknown key is an error that names the family and the key.
    template <class Family, class... Args>
    auto Build(std::string_view key, Args&&... args) const {
        using Create = typename Family::Creation*;
        const auto create = reinterpret_cast<Create>(Find(typeid(Family), key));
        return create(std::forward<Args>(args)...);
    }

    template <class Family>
    bool Contains(std::string_view key) const {
        return TryFind(typeid(Family), key) != nullptr;
    }

    /// The (family, key) pairs that were registered more than once.
    const std::vector<std::pair<std::string, std::string>>& Duplicates() const { return _duplicates; }

 private:
    using AnyFunction = void (*)();

    template <class Class, class Creation>
    struct Creator;
    template <class Class, class Result, class... Args>
    struct Creator<Class, Result(Args...)> {
        static Result Create(Args... args) { return Result(new Class(std::forward<Args>(args)...)); }
    };

    struct FamilyRows {
        std::string name;
        std::map<std::string, AnyFunction, std::less<>> creators;
    };

    AnyFunction TryFind(std::type_index family, std::string_view key) const;
    AnyFunction Find(const std::type_info& family, std::string_view key) const;

    std::map<std::type_index, FamilyRows> _families;
    std::vector<std::pair<std::string, std::string>> _duplicates;
};

/// The factory of the process. The root fills it before any design data is read, with the rows of all
/// folders; a test fills it with those that it needs.
class FactoryManager {
 public:
    /// Throws before Init.
    static const FactoryBuilder& Factory();
    static void Init(void (*registerRows)(FactoryBuilder&));
};

}  // namespace game
