/*
 * Gives the drawing tests one shared window and compares what they drew with reference PNG files.
 * Each failed comparison saves the drawn picture before its reason is added to the message.
 */
#include "tests/support/Picture.h"

#include "platform/resources/Resources.h"

#include <cstdlib>
#include <filesystem>

namespace test {

platform::Window& DrawingWindow() {
    // Never closed: the driver would be unloaded, and the search for leaks could not tell its memory from
    // ours.
    static auto* window = new platform::Window("test", 320, 200);
    return *window;
}

testing::AssertionResult LooksLike(const platform::Bitmap& image, const std::string& name, double tolerance) {
    const std::filesystem::path written = "build/pictures/" + name + ".png";
    const auto refuse = [&] {
        std::filesystem::create_directories(written.parent_path());
        platform::WritePng(image, written);
        return testing::AssertionFailure() << "see " << written.string() << ": ";
    };
    const auto file = platform::ReadFile("tests/pictures/" + name + ".png");
    const auto expected = file ? platform::ReadPng(*file) : std::nullopt;
    if (!expected) return refuse() << "there is no tests/pictures/" << name << ".png to compare with";
    // The loop below indexes both pixel arrays by the length of one, so unequal sizes have to be
    // refused first.
    if (expected->width != image.width || expected->height != image.height) return refuse() << "another size";
    double difference = 0;
    for (size_t i = 0; i < image.pixels.size(); ++i)
        difference += std::abs(image.pixels[i] - expected->pixels[i]);
    // The mean over all entries: 20 entries of which one is off by 30 give 1.5, which still passes
    // a tolerance of 1.5.
    difference /= double(image.pixels.size());
    if (difference > tolerance) return refuse() << "differs by " << difference << " of 255";
    return testing::AssertionSuccess();
}

}  // namespace test
