/*
 * Keeps the list of log errors that a test expects.
 */
#include "tests/support/ExpectedLog.h"

#include <algorithm>
#include <utility>

namespace test {
namespace {
std::vector<std::string> expected;
}

void ExpectError(std::string part) { expected.push_back(std::move(part)); }

bool TakeExpectedError(std::string_view text) {
    const auto it =
        std::ranges::find_if(expected, [&](const std::string& part) { return text.find(part) != text.npos; });
    if (it == expected.end()) return false;
    // Each expectation covers one error, so the same error logged twice needs two.
    expected.erase(it);
    return true;
}

// Also empties the list, so that nothing carries over to the next test.
std::vector<std::string> TakeMissingErrors() { return std::exchange(expected, {}); }

}  // namespace test
