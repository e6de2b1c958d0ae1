/*
 * Turns the JSON text of a recipe into a SoundRecipe and throws JsonError for unknown keys and for
 * values that break its rules. Read goes through the top-level keys first and leaves the voices
 * for later, since they depend on the beat and the length. ReadVoice then fills one voice from its
 * defaults, with small readers for notes, curves, steps and scattered steps. AddCopies runs last,
 * on the finished voice. Times given in beats leave here as seconds.
 */
#include "platform/audio/SoundRecipe.h"
#include "platform/base/random/Random.h"
#include "platform/json/Json.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace platform {
namespace {

/// FNV-1a: unlike std::hash the same with every library.
uint64_t SeedOf(std::string_view name) {
    uint64_t hash = 0xcbf29ce484222325;
    // The cast makes bytes above 127 count the same whether char is signed or not. The product is
    // meant to wrap at 64 bits.
    for (const char letter : name) hash = (hash ^ static_cast<uint8_t>(letter)) * 0x100000001b3;
    return hash;
}

float Number(const JsonValue& value) { return static_cast<float>(value.AsDouble()); }

/// "A4", "C#3", "Bb2" or Hz.
float Pitch(const JsonValue& value) {
    // Plain numbers pass unchanged, so the same function also reads factors, cutoffs and volumes.
    if (value.GetKind() != JsonValue::Kind::Text) return Number(value);
    const std::string_view name = value.AsText();
    // Semitones above C, in the order A to G.
    static constexpr int semitones[] = {9, 11, 0, 2, 4, 5, 7};
    // Wraps to a huge index for an empty name. The size is tested first in the condition below, so
    // that index is not used.
    const size_t digit = name.size() - 1;
    if (name.size() < 2 || name.size() > 3 || name[0] < 'A' || name[0] > 'G' || name[digit] < '0' ||
        name[digit] > '9' || (name.size() == 3 && name[1] != '#' && name[1] != 'b')) {
        throw JsonError("\"" + std::string(name) + "\" is not a note");
    }
    const int raised = name.size() == 2 ? 0 : name[1] == '#' ? 1 : -1;
    // "C#3" gives 0 + 1 - 9 - 12 = -20 semitones from A4, which is 138.6 Hz.
    const int fromA4 = semitones[name[0] - 'A'] + raised - 9 + 12 * (name[digit] - '4');
    return 440 * std::exp2(static_cast<float>(fromA4) / 12);
}

/// A constant, or [[seconds, value], …].
Curve ReadCurve(const JsonValue& value) {
    // A constant becomes a single point at time 0.
    if (value.GetKind() != JsonValue::Kind::List) return Curve{{0, Pitch(value)}};
    std::vector<Curve::Point> points;
    for (const JsonValue& item : value.AsList()) {
        const ListPtr pair = item.AsList();
        points.push_back({Number((*pair)[0]), Pitch((*pair)[1])});
        // Equal times are refused as well, so a sudden change needs two points a little apart.
        if (points.size() > 1 && points.back().time <= (points.end() - 2)->time)
            throw JsonError("times must increase");
    }
    return Curve::Through(points);
}

SoundRecipe::Wave ReadWave(std::string_view name) {
    // In the order of the Wave enum, because the index found is cast to it. A new waveform must
    // take the same place in both.
    static constexpr std::string_view names[] = {"sine", "triangle", "saw", "square", "noise"};
    const auto found = std::ranges::find(names, name);
    if (found == std::end(names)) throw JsonError("\"" + std::string(name) + "\" is not a waveform");
    return static_cast<SoundRecipe::Wave>(found - names);
}

/// [[beats, note or pitch factor, volume], …]; the last two may be left out.
void ReadSteps(const JsonList& list, float beat, SoundRecipe::Voice& voice) {
    // Drops the default step at time 0. Scatter clears the steps too, so if a voice has both keys,
    // the later one wins.
    voice.steps.clear();
    for (const JsonValue& item : list) {
        const ListPtr step = item.AsList();
        // With a beat of 0.5 seconds, a step at beat 2 starts after 1 second.
        SoundRecipe::Voice::Step read{Number((*step)[0]) * beat};
        if (step->Size() > 1) {
            const JsonValue& pitch = (*step)[1];
            // A voice that plays notes has a pitch of 1 Hz, so that the note is the factor.
            read.pitch = Pitch(pitch);
        }
        if (step->Size() > 2) read.volume = Number((*step)[2]);
        voice.steps.push_back(read);
    }
}

/// Steps at random but seeded times: drops, crackles, birds.
void Scatter(const JsonNode& node, float length, uint64_t seed, SoundRecipe::Voice& voice) {
    // Without a count there are no steps, and without a spread they all keep the same pitch.
    float count = 0;
    float spread = 0;
    for (const JsonEntry& entry : node) {
        if (entry.Key() == "count") {
            count = Number(entry.Value());
        } else if (entry.Key() == "spread") {
            spread = Number(entry.Value());
        } else {
            throw JsonError("scatter has no \"" + std::string(entry.Key()) + "\"");
        }
    }
    Random random(seed);
    voice.steps.clear();
    for (float i = 0; i < count; ++i) {
        // Each step falls at random within its own slot, which keeps them in order and avoids long
        // gaps. For a count of 4 over 2 seconds the slots last 0.5 seconds, and a draw of 0.5 puts
        // the second step at 0.75. With a length of 0 all steps would start at 0.
        const float time = (i + random.Float(0, 1)) * length / count;
        // The spread is in semitones: 12 gives factors from 0.5 to 2. Braces evaluate from left to
        // right, so the pitch is drawn before the volume with every compiler, as a repeatable
        // sound requires.
        voice.steps.push_back({time, std::exp2(random.Float(-spread, spread) / 12), random.Float(0.3f, 1)});
    }
}

/// Copies of the voice, [[delay in beats, volume, pan, pitch factor], …], for echo or chorus.
void AddCopies(const JsonList& copies, float beat, std::vector<SoundRecipe::Voice>& voices) {
    // Must be a copy: emplace_back may move the voices, which would leave a reference dangling. It
    // also makes each echo start from the original rather than from the echo before it.
    const SoundRecipe::Voice original = voices.back();
    for (const JsonValue& item : copies) {
        const ListPtr values = item.AsList();
        SoundRecipe::Voice& copy = voices.emplace_back(original);
        // The pan replaces that of the original, while volume and pitch are multiplied and the
        // delay is added.
        copy.pan = Number((*values)[2]);
        for (SoundRecipe::Voice::Step& step : copy.steps) {
            step.time += Number((*values)[0]) * beat;
            step.volume *= Number((*values)[1]);
            if (values->Size() > 3) step.pitch *= Number((*values)[3]);
        }
    }
}

SoundRecipe::Voice ReadVoice(const JsonNode& node, float beat, float length, uint64_t seed) {
    SoundRecipe::Voice voice;
    // 1 Hz, so that a voice without a pitch of its own plays the notes of its steps: a step of
    // "A4" sounds at 1 * 440 Hz.
    voice.pitch = Curve{{0, 1}};
    for (const JsonEntry& entry : node) {
        const std::string_view key = entry.Key();
        const JsonValue& value = entry.Value();
        if (key == "wave") {
            voice.wave = ReadWave(value.AsText());
        } else if (key == "partials") {
            // Otherwise the default partial would sound along with those listed.
            voice.partials.clear();
            for (const JsonValue& partial : value.AsList()) {
                voice.partials.push_back({Number((*partial.AsList())[0]), Number((*partial.AsList())[1])});
            }
        } else if (key == "volume") {
            voice.volume = ReadCurve(value);
        } else if (key == "pitch") {
            voice.pitch = ReadCurve(value);
        } else if (key == "lowPass") {
            voice.lowPass = ReadCurve(value);
        } else if (key == "highPass") {
            voice.highPass = ReadCurve(value);
        } else if (key == "resonance") {
            voice.resonance = Number(value);
        } else if (key == "tremolo") {
            voice.tremoloRate = Number((*value.AsList())[0]);
            voice.tremoloDepth = Number((*value.AsList())[1]);
        } else if (key == "pan") {
            voice.pan = Number(value);
        } else if (key == "steps") {
            ReadSteps(*value.AsList(), beat, voice);
        } else if (key == "scatter") {
            Scatter(*value.AsNode(), length, seed, voice);
        } else if (key != "copies") {
            // Copies are let through here because Read adds them once the voice is complete.
            throw JsonError("a voice has no \"" + std::string(key) + "\"");
        }
    }
    // The synthesis takes the end of the voice from the last volume key. A missing or constant
    // volume would leave it without a real end.
    if (voice.volume.Keys().size() < 2) throw JsonError("a voice needs a volume that begins and ends");
    return voice;
}

}  // namespace

SoundRecipe SoundRecipe::Read(std::string_view name, std::string_view text) {
    SoundRecipe recipe;
    recipe.seed = SeedOf(name);
    float beat = 1;
    // A recipe without voices is valid and gives an empty sound.
    ListPtr voices = JsonList::Make();
    const NodePtr node = ParseJson(text).AsNode();
    if (!node) throw JsonError("a recipe is a node");
    for (const JsonEntry& entry : *node) {
        if (entry.Key() == "length") {
            recipe.length = Number(entry.Value());
        } else if (entry.Key() == "rate") {
            recipe.rate = static_cast<int>(entry.Value().AsInteger());
        } else if (entry.Key() == "loudness") {
            recipe.loudness = Number(entry.Value());
        } else if (entry.Key() == "loop") {
            recipe.loop = entry.Value().AsBool();
        } else if (entry.Key() == "beat") {
            beat = Number(entry.Value());
        } else if (entry.Key() == "voices") {
            // Only kept for now: the keys may come in any order, and a voice needs the final beat
            // and length.
            voices = entry.Value().AsList();
        } else {
            throw JsonError("a recipe has no \"" + std::string(entry.Key()) + "\"");
        }
    }
    for (const JsonValue& voice : *voices) {
        const NodePtr values = voice.AsNode();
        // The index makes each voice scatter its steps differently. Copies made later share the
        // scattered times of their original.
        recipe.voices.push_back(ReadVoice(*values, beat, recipe.length, recipe.seed + recipe.voices.size()));
        // Must follow the push_back, as AddCopies takes the last voice for the original.
        if (const JsonValue* copies = values->Find("copies"))
            AddCopies(*copies->AsList(), beat, recipe.voices);
    }
    // The lower limit also keeps the 100 ms window of the loudness measurement well above zero
    // samples.
    if (recipe.rate < 8000 || recipe.rate > 48000) throw JsonError("a rate is 8000 to 48000");
    // A loop wraps at its length, and the end of the last voice would rarely be the right place
    // for that.
    if (recipe.loop && recipe.length <= 0) throw JsonError("a loop needs a length");
    return recipe;
}

}  // namespace platform
