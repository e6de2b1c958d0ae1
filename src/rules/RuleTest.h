#pragma once

#include "design/Context.h"
#include "design/References.h"
#include "rules/Entity.h"
#include "rules/RegisterRules.h"

#include <gtest/gtest.h>

namespace game {

/// The smallest game that rules run in: a clock to set, design data to fill, a player without parts.
struct RuleTest : testing::Test, ITsNow {
    RuleTest() {
        FactoryManager::Init(RegisterRules);
        context.SetTsNow(this);
        context.SetDesign(&design);
        context.SetPlayer(&player);
    }
    double Now() const override { return now; }

    template <class Family>
    static auto Build(std::string_view text) {
        return Description::BuildTypedDescription<Family>(ParseJson(text).AsNode());
    }
    template <class T>
    static Descriptions<T> BuildTable(std::string_view text) {
        return Description::BuildDictionaryDescription<T>(ParseJson(text).AsNode());
    }

    double now = 1000;
    GameContext context;
    References design;
    Entity player{"player"};
};

}  // namespace game
