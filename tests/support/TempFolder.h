#pragma once

#include <filesystem>
#include <string_view>

namespace test {

/// A folder of its own for one test, gone at its end.
class TempFolder {
 public:
    TempFolder();
    ~TempFolder();
    TempFolder(const TempFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }
    /// Writes a file, with the folders above it.
    void Write(std::string_view name, std::string_view text) const;

 private:
    std::filesystem::path _path;
};

/// A TempFolder that is the content root while it lives.
class TempContent : public TempFolder {
 public:
    TempContent();
    ~TempContent();

 private:
    std::filesystem::path _before;
};

}  // namespace test
