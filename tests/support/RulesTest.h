#pragma once

#include "design/Context.h"
#include "design/Factory.h"
#include "platform/json/Json.h"
#include "rules/RegisterRules.h"

#include <exception>
#include <string>
#include <string_view>

#include <gtest/gtest.h>

namespace test {

/// Base of the tests of rules: every rule class is known, and the clock stands at `now` until the test moves
/// it.
struct RulesTest : testing::Test, game::ITsNow {
    RulesTest() {
        game::FactoryManager::Init(game::RegisterRules);
        context.SetTsNow(this);
    }
    double Now() const override { return now; }

    static game::NodePtr Node(std::string_view json) { return platform::ParseJson(json).AsNode(); }

    /// The text of the error that the call raises, or "none".
    template <class Call>
    static std::string ErrorOf(Call call) {
        try {
            call();
            return "none";
        } catch (const std::exception& error) {
            return error.what();
        }
    }

    double now = 1000;
    game::GameContext context;
};

}  // namespace test
