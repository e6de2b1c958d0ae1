#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace test {

/// The test expects one logged error that contains `part`. It fails when none comes.
void ExpectError(std::string part);

bool TakeExpectedError(std::string_view text);
std::vector<std::string> TakeMissingErrors();

}  // namespace test
