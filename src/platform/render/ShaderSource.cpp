/*
 * Splits a shader file into passes with vertex, fragment and shared text, and reads its settings
 * from lines that start with @. ReadLines appends plain lines to the part that _stage points at
 * and hands the others to Command, which moves _stage, fills in settings or reads an included file
 * through ReadLines again. Text ahead of the first pass gathers in _shared, which the constructor
 * puts in front of each pass once everything is read.
 */
#include "platform/render/ShaderSource.h"

#include "platform/base/text/Words.h"
#include "platform/resources/Resources.h"

#include <optional>
#include <stdexcept>

namespace platform {
namespace {

[[noreturn]] void Fail(const std::string& location, const std::string& problem) {
    throw std::runtime_error(location + ": " + problem);
}

/// Parses a word into an enum value.
template <class Value, size_t Count>
Value Choose(std::string_view word, const std::pair<std::string_view, Value> (&choices)[Count],
             const std::string& location) {
    std::string known;
    for (const auto& [name, value] : choices) {
        if (name == word) return value;
        known += known.empty() ? "" : ", ";
        known += name;
    }
    Fail(location, "\"" + std::string(word) + "\" is none of " + known);
}

float Number(std::string_view word, const std::string& location) {
    float value = 0;
    if (!ParseNumber(word, value)) Fail(location, "\"" + std::string(word) + "\" is no number");
    return value;
}

// The compiler repeats the second number in its log, where WithFileNames uses it as an index into
// files.
std::string LineDirective(int line, int file) {
    return "#line " + std::to_string(line) + " " + std::to_string(file) + "\n";
}

}  // namespace

ShaderSource::ShaderSource(std::string_view name, std::string_view text) {
    files.push_back("shaders/" + std::string(name) + ".glsl");
    ReadLines(text, 0);
    for (ShaderPass& pass : passes) {
        if (pass.vertex.empty() || pass.fragment.empty()) {
            throw std::runtime_error(files[0] + ": a pass lacks its " +
                                     (pass.vertex.empty() ? "@vertex" : "@fragment") + " stage");
        }
        pass.shared = _shared + pass.shared;
    }
    if (passes.empty()) throw std::runtime_error(files[0] + ": has no @vertex and @fragment stages");
}

void ShaderSource::ReadLines(std::string_view text, int file) {
    bool marked = false;
    for (int number = 1; !text.empty(); ++number) {
        const std::string_view line = TakeLine(text);
        if (line.starts_with('@')) {
            Command(line.substr(1), files[size_t(file)] + ":" + std::to_string(number));
            marked = false;
            continue;
        }
        // Looked up anew for each line, as a command in between may have added a pass and moved
        // the vector's elements.
        std::string& stage = _stage ? passes.back().*_stage : _shared;
        if (!marked) stage += LineDirective(number, file);
        marked = true;
        stage.append(line).append("\n");
    }
}

void ShaderSource::Command(std::string_view line, const std::string& location) {
    const std::vector<std::string_view> words = SplitWords(line);
    const std::string_view command = words.empty() ? "" : words[0];
    const auto word = [&](size_t index) {
        if (index >= words.size()) Fail(location, "@" + std::string(command) + " needs more words");
        return words[index];
    };

    if (command == "pass") {
        passes.emplace_back();
        _stage = &ShaderPass::shared;
    } else if (command == "vertex") {
        Pass();
        _stage = &ShaderPass::vertex;
    } else if (command == "fragment") {
        Pass();
        _stage = &ShaderPass::fragment;
    } else if (command == "blend") {
        Pass().state.blend = Choose<Blend>(
            word(1), {{"alpha", Blend::Alpha}, {"add", Blend::Add}, {"multiply", Blend::Multiply}}, location);
    } else if (command == "cull") {
        Pass().state.cull = Choose<Cull>(word(1), {{"front", Cull::Front}, {"none", Cull::None}}, location);
    } else if (command == "depth") {
        Pass().state.depth = Choose<Depth>(
            word(1), {{"test", Depth::Test}, {"none", Depth::None}, {"occluded", Depth::Occluded}}, location);
    } else if (command == "offset") {
        Pass().state.depthOffset = Number(word(1), location);
    } else if (command == "keywords") {
        for (size_t i = 1; i < words.size(); ++i) {
            // A repeated keyword must not take up a second bit of the variant mask, which has 32.
            if (!std::ranges::count(keywords, words[i])) keywords.emplace_back(words[i]);
        }
        if (keywords.size() > 32) Fail(location, "a shader has at most 32 keywords");
    } else if (command == "tag") {
        (passes.empty() ? tags : passes.back().tags).emplace_back(word(1), word(2));
    } else if (command == "queue") {
        queue = Choose<RenderQueue>(
            word(1), {{"opaque", RenderQueue::Opaque}, {"transparent", RenderQueue::Transparent}}, location);
    } else if (command == "default") {
        Vector4 value(0, 0, 0, 0);
        // Only checks that there is at least one number. Missing components stay 0, so "1 0.5"
        // gives (1, 0.5, 0, 0).
        word(2);
        for (size_t i = 2; i < words.size() && i < 6; ++i) value[int(i) - 2] = Number(words[i], location);
        defaults.SetVector(word(1), value);
    } else if (command == "include") {
        const std::string path = "shaders/include/" + std::string(word(1)) + ".glsl";
        const std::optional<std::string> text = Resources::Text(path);
        if (!text) Fail(location, "there is no " + path);
        // The list holds the shader itself too, so 32 includes in all are allowed, and a file that
        // includes itself ends here.
        if (files.size() > 32) Fail(location, "too many includes, perhaps a cycle");
        files.push_back(path);
        // The included file shares _stage, so a stage it opens stays open for the lines after the
        // @include.
        ReadLines(*text, int(files.size()) - 1);
    } else {
        Fail(location, "@" + std::string(command) + " is not known");
    }
}

ShaderPass& ShaderSource::Pass() {
    // Lets a shader with one pass do without @pass. From then on a @tag belongs to that pass and
    // no longer to the shader.
    if (passes.empty()) {
        passes.emplace_back();
        _stage = &ShaderPass::shared;
    }
    return passes.back();
}

}  // namespace platform
