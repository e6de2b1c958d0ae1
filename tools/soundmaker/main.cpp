/*
 * Synthesises sounds from their recipes, prints a line of measurements for each and, if asked,
 * writes it as a 16-bit WAV file. main handles each name on its own, so that a failing recipe is
 * reported on stderr and the others still run. Describe measures the first channel only, using
 * Bands and Fft for the spectrum, whereas WriteWave stores all channels.
 */
#include "platform/audio/SoundRecipe.h"
#include "platform/base/SafeFile.h"
#include "platform/resources/Resources.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <complex>
#include <cstdio>
#include <numbers>

// soundmaker [--wav FOLDER] [NAME ...]: synthesises all sounds of content/sounds, or those named, and prints
// their levels and spectrum.

namespace {

using platform::Sound;

/// One channel, -1 to 1.
std::vector<float> Channel(const Sound& sound, int channel) {
    std::vector<float> samples;
    // The samples are interleaved: in a stereo sound, channel 1 has the indices 1, 3, 5 and so on.
    for (size_t i = static_cast<size_t>(channel); i < sound.samples.size();
         i += static_cast<size_t>(sound.channels)) {
        samples.push_back(static_cast<float>(sound.samples[i]) / 32768);
    }
    return samples;
}

// Replaces the values with their discrete Fourier transform by transforming the even and odd
// positions separately and merging them. The count must be a power of two, since each level halves
// it until one value is left; 4096 takes twelve levels.
void Fft(std::vector<std::complex<float>>& values) {
    const size_t count = values.size();
    if (count == 1) return;
    std::vector<std::complex<float>> even(count / 2);
    std::vector<std::complex<float>> odd(count / 2);
    for (size_t i = 0; i < count / 2; ++i) {
        even[i] = values[2 * i];
        odd[i] = values[2 * i + 1];
    }
    Fft(even);
    Fft(odd);
    // The factor for i + count / 2 is the negative of the one for i, so one product serves both
    // halves of the result.
    for (size_t i = 0; i < count / 2; ++i) {
        const auto turned = odd[i] * std::polar(1.0f, -2 * std::numbers::pi_v<float> * static_cast<float>(i) /
                                                          static_cast<float>(count));
        values[i] = even[i] + turned;
        values[i + count / 2] = even[i] - turned;
    }
}

/// The share of the energy in five bands with the edges 150, 600, 2400 and 8000 Hz, in percent.
std::array<int, 5> Bands(const std::vector<float>& samples, int rate) {
    // Must be a power of two for Fft.
    constexpr size_t window = 4096;
    std::array<double, 5> energy{};
    for (size_t start = 0; start < samples.size(); start += window) {
        // Starts as zeros, which pad the last window when fewer samples remain.
        std::vector<std::complex<float>> part(window);
        for (size_t i = 0; i < std::min(window, samples.size() - start); ++i) part[i] = samples[start + i];
        Fft(part);
        // Skips bin 0, the constant offset, and the upper half, which mirrors the lower one for
        // real input.
        for (size_t i = 1; i < window / 2; ++i) {
            const float pitch = static_cast<float>(i) * static_cast<float>(rate) / window;
            // Each comparison adds 1 for an edge below the pitch. At 44100 Hz, bin 100 is about
            // 1077 Hz, above 150 and 600, and so counts towards band 2.
            energy[(pitch > 150) + (pitch > 600) + (pitch > 2400) + (pitch > 8000)] += std::norm(part[i]);
        }
    }
    // Not zero, so that silence gives shares of 0 instead of a division by zero.
    double sum = 1e-12;
    for (const double it : energy) sum += it;
    std::array<int, 5> shares{};
    for (size_t i = 0; i < 5; ++i) shares[i] = static_cast<int>(std::lround(100 * energy[i] / sum));
    return shares;
}

// Relative to full scale: 1 gives 0 dB and 0.5 about -6. The lower limit keeps zero out of the
// logarithm and makes silence -100 dB.
double Decibels(double share) { return 20 * std::log10(std::max(share, 1e-5)); }

void Describe(const std::string& name, const platform::SoundRecipe& recipe, const Sound& sound,
              double milliseconds) {
    const std::vector<float> samples = Channel(sound, 0);
    double peak = 0;
    double sum = 0;
    double loudest = 0;
    double part = 0;
    const auto tenth = static_cast<size_t>(sound.rate / 10);
    for (size_t i = 0; i < samples.size(); ++i) {
        const double square = samples[i] * samples[i];
        peak = std::max<double>(peak, std::abs(samples[i]));
        sum += square;
        // A running sum over the last tenth of a second: the new square enters and the one a tenth
        // earlier leaves. A sound shorter than that is still divided by the full tenth below, so
        // its loudest level can be lower than its mean.
        part += square - (i >= tenth ? samples[i - tenth] * samples[i - tenth] : 0);
        loudest = std::max(loudest, part);
    }
    // A loop wraps to its first sample; other sounds begin and end in silence.
    const double seam = recipe.loop ? std::abs(samples.front() - samples.back())
                                    : std::max(std::abs(samples.front()), std::abs(samples.back()));
    const auto bands = Bands(samples, sound.rate);
    std::printf(
        "%-32s %6.2f s %s %5.1f peak %5.1f loudest %5.1f mean %6.1f seam | %3d %3d %3d %3d %3d %% | %6.1f "
        "ms\n",
        name.c_str(), sound.Length(), sound.channels == 2 ? "stereo" : "mono  ", Decibels(peak),
        Decibels(std::sqrt(loudest / static_cast<double>(tenth))),
        Decibels(std::sqrt(sum / static_cast<double>(samples.size()))), Decibels(seam), bands[0], bands[1],
        bands[2], bands[3], bands[4], milliseconds);
}

bool WriteWave(const std::filesystem::path& file, const Sound& sound) {
    std::string bytes;
    // The type of the value decides how many bytes are written, so each header field below needs
    // its exact width.
    const auto add = [&](auto value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof value); };
    const auto size = static_cast<uint32_t>(sound.samples.size() * 2);
    const auto channels = static_cast<uint16_t>(sound.channels);
    const auto rate = static_cast<uint32_t>(sound.rate);
    bytes += "RIFF";
    // Counts what follows this field: 36 bytes of header, then the samples.
    add(36 + size);
    bytes += "WAVEfmt ";
    add(uint32_t{16});
    // Format 1 is uncompressed PCM.
    add(uint16_t{1});
    add(channels);
    add(rate);
    // Bytes per second, 176400 for stereo at 44100 Hz; the next field is the bytes per frame, 4
    // for stereo.
    add(rate * channels * 2);
    add(static_cast<uint16_t>(channels * 2));
    add(uint16_t{16});
    bytes += "data";
    add(size);
    bytes.append(reinterpret_cast<const char*>(sound.samples.data()), size);
    return platform::ReplaceFile(file, bytes);
}

std::vector<std::string> AllNames() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(platform::Resources::Root() / "sounds"))
        names.push_back(file.path().stem());
    // A directory is listed in no particular order.
    std::ranges::sort(names);
    return names;
}

}  // namespace

int main(int count, char** arguments) {
    std::vector<std::string> names(arguments + 1, arguments + count);
    std::filesystem::path folder;
    // Counts only as the first argument and with a folder after it. If no names follow, all sounds
    // are written.
    if (names.size() > 1 && names[0] == "--wav") {
        folder = names[1];
        names.erase(names.begin(), names.begin() + 2);
    }
    if (names.empty()) names = AllNames();

    int failed = 0;
    for (const std::string& name : names) {
        try {
            const std::string path = "sounds/" + name;
            const auto text = platform::Resources::Text(path + ".json");
            if (!text) throw std::runtime_error("there is no such recipe");
            const auto recipe = platform::SoundRecipe::Read(path, *text);
            // Times the synthesis alone, without reading the recipe.
            const auto start = std::chrono::steady_clock::now();
            const Sound sound = recipe.Synthesize();
            const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
            Describe(name, recipe, sound, taken.count());
            if (!folder.empty() && !WriteWave(folder / (name + ".wav"), sound)) failed = 1;
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s\n", name.c_str(), error.what());
            failed = 1;
        }
    }
    return failed;
}
