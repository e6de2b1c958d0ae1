#include "platform/render/models/ModelReader.h"

#include "platform/base/Space.h"
#include "platform/base/Words.h"
#include "platform/scene/Fields.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace platform {
namespace {

std::vector<std::string_view> WordsBeforeComment(std::string_view line) {
    std::vector<std::string_view> words = SplitWords(line);
    words.erase(std::ranges::find(words, "#"), words.end());  // a colour has its digits right behind the sign
    return words;
}

/// Keys that were pushed beyond the end of a clip come in again at its start.
template <class Key>
void Wrap(std::vector<Key>& keys, float length) {
    std::vector<Key> wrapped;
    for (Key key : keys) {
        if (key.time >= length) key.time -= length;
        wrapped.push_back(key);
    }
    std::ranges::stable_sort(wrapped, {}, &Key::time);
    if (!wrapped.empty() && wrapped.front().time == 0) {
        wrapped.push_back(wrapped.front());
        wrapped.back().time = length;
    }
    keys = std::move(wrapped);
}

}  // namespace

Model ModelReader::Read(std::string_view file, std::string_view text) {
    std::vector<Line> lines;
    for (int number = 1; !text.empty(); ++number) {
        std::vector<std::string_view> words = WordsBeforeComment(TakeLine(text));
        if (!words.empty()) lines.push_back({number, std::move(words)});
    }
    ModelReader reader(file);
    reader.Run(lines);
    reader.FinishMesh();
    return std::move(reader._model);
}

void ModelReader::Run(Lines lines) {
    while (!lines.empty()) {
        const Line& line = lines.front();
        _line = line.number;
        const std::string_view command = line.words[0];
        size_t used = 1;
        if (command == "at" || command == "both") {
            const Lines block = Block(lines);
            command == "at" ? At(block, line) : Both(block, line);
            used = block.size() + 2;
        } else if (command == "tube") {
            used = Tube(lines);
        } else if (command == "box") {
            const Vector3 center = Vector(line, 1);
            const Vector3 half = Vector(line, 4) * 0.5f;
            Ring low{center - Vector3(0, half.y, 0), {half.x, half.z}, 0, {}, {}, _weights};
            ReadColors(Word(line, 7), low);
            Ring high = low;
            high.center.y += half.y * 2;
            _shape.Tube({low, high}, 4);
        } else if (command == "face") {
            std::vector<Vector3> corners;
            for (size_t i = 2; i < line.words.size(); i += 3) corners.push_back(Vector(line, i));
            if (corners.size() < 3) Fail("a face needs three corners");
            _shape.Face(corners, ReadColor(Word(line, 1)), _weights);
        } else if (command == "blade") {
            _shape.Blade(Vector(line, 1), Vector(line, 4), Number(line, 7), ReadColor(Word(line, 8)),
                         ReadColor(Word(line, 9)), _weights);
        } else if (command == "rough") {
            _shape.SetRoughness(Number(line, 1), int(Number(line, 2)));
        } else if (command == "on") {
            _weights = Weights(line, 1);
        } else if (command == "add") {
            const auto mesh = _model.meshes.find(Word(line, 1));
            if (mesh == _model.meshes.end())
                Fail("there is no mesh \"" + std::string(line.words[1]) + "\" above");
            _shape.Add(mesh->second->Data());
        } else if (command == "mesh") {
            FinishMesh();
            _mesh = Word(line, 1);
        } else if (command == "color") {
            _colors[std::string(Word(line, 1))] = ReadColor(Word(line, 2));
        } else if (command == "bone") {
            AddBone(line);
        } else if (command == "bones") {
            const ModelPtr other = Model::Load(Word(line, 1));
            if (!other) Fail("there is no model \"" + std::string(line.words[1]) + "\"");
            _model.skeleton = other->skeleton;
        } else if (command == "clip") {
            _model.clips.push_back(
                {std::string(Word(line, 1)), Number(line, 2), line.words.size() > 3, {}, {}});
        } else if (command == "turn" || command == "move") {
            AddKeys(line);
        } else if (command == "event") {
            if (_model.clips.empty()) Fail("an event stands in a clip");
            _model.clips.back().events.push_back({Number(line, 1), std::string(Word(line, 2))});
        } else {
            Fail("\"" + std::string(command) + "\" is no command");
        }
        lines = lines.subspan(used);
    }
}

ModelReader::Lines ModelReader::Block(Lines lines) {
    int open = 0;
    for (size_t i = 0; i < lines.size(); ++i) {
        const std::string_view command = lines[i].words[0];
        if (command == "at" || command == "both") ++open;
        if (command == "end" && --open == 0) return lines.subspan(1, i - 1);
    }
    Fail("its \"end\" is missing");
}

void ModelReader::At(Lines block, const Line& line) {
    Quaternion rotation = NoRotation;
    float scale = 1;
    for (size_t i = 4; i < line.words.size();) {
        if (line.words[i] == "turn") {
            rotation = FromEuler(Vector(line, i + 1));
            i += 4;
        } else if (line.words[i] == "scale") {
            scale = Number(line, i + 1);
            i += 2;
        } else {
            Fail("\"" + std::string(line.words[i]) + "\" is neither turn nor scale");
        }
    }
    const Matrix before = _placement;
    _placement = before * Placement(Vector(line, 1), rotation, Vector3(scale));
    _shape.SetPlacement(_placement);
    Run(block);
    _placement = before;
    _shape.SetPlacement(_placement);
}

void ModelReader::Both(Lines block, const Line& line) {
    if (_otherSide) Fail("one \"both\" stands in another");
    const BoneWeights weights = _weights;
    Run(block);
    const Matrix before = _placement;
    _placement = Placement({0, 0, 0}, NoRotation, {-1, 1, 1}) * before;
    _shape.SetPlacement(_placement);
    _weights = weights;
    _otherSide = true;
    _delay = line.words.size() > 1 ? Number(line, 1) : 0;
    Run(block);
    _otherSide = false;
    _placement = before;
    _shape.SetPlacement(_placement);
    _weights = weights;
}

size_t ModelReader::Tube(Lines lines) {
    const int corners = int(Number(lines.front(), 1));
    if (corners < 3 || corners > 64) Fail("a tube has 3 to 64 corners");
    std::vector<Ring> rings;
    size_t used = 1;
    for (; used < lines.size() && lines[used].words[0] == "ring"; ++used) {
        _line = lines[used].number;
        rings.push_back(ReadRing(lines[used]));
    }
    if (rings.size() < 2) Fail("a tube needs two rings");
    _shape.Tube(rings, corners);
    return used;
}

Ring ModelReader::ReadRing(const Line& line) {
    Ring ring{Vector(line, 1), {Number(line, 4), Number(line, 5)}, 0, {}, {}, _weights};
    ReadColors(Word(line, 6), ring);
    for (size_t i = 7; i < line.words.size(); i += 2) {
        if (line.words[i] == "turn") {
            ring.turn = Number(line, i + 1);
        } else if (line.words[i] == "on") {
            ring.weights = Weights(line, i + 1);
            break;
        } else {
            Fail("\"" + std::string(line.words[i]) + "\" is neither turn nor on");
        }
    }
    return ring;
}

void ModelReader::AddBone(const Line& line) {
    const std::string name = SideName(Word(line, 1));
    if (_model.skeleton.Find(name) >= 0) Fail("there are two bones \"" + name + "\"");
    const int parent = Word(line, 2) == "none" ? -1 : FindBone(line.words[2]);
    if ((parent < 0) != _model.skeleton.bones.empty()) Fail("only the first bone has no parent");
    _model.skeleton.bones.push_back({name, parent, _placement * Vector4(Vector(line, 3), 1)});
}

void ModelReader::AddKeys(const Line& line) {
    if (_model.clips.empty()) Fail("a movement stands in a clip");
    AnimationClip& clip = _model.clips.back();
    const int bone = FindBone(Word(line, 1));
    auto track = std::ranges::find(clip.tracks, bone, &AnimationClip::Track::bone);
    if (track == clip.tracks.end()) track = clip.tracks.insert(track, {bone, {}, {}});
    // Seen in a mirror, x goes the other way, and so do the turns about y and z.
    const Vector3 moveSide = _otherSide ? Vector3(-1, 1, 1) : Vector3(1, 1, 1);
    const Vector3 turnSide = _otherSide ? Vector3(1, -1, -1) : Vector3(1, 1, 1);
    const float shift = _otherSide ? _delay * clip.length : 0;
    for (size_t i = 2; i < line.words.size(); i += 4) {
        const float time = Number(line, i) + shift;
        const Vector3 value = Vector(line, i + 1);
        if (line.words[0] == "turn") {
            track->turns.push_back({time, FromEuler(value * turnSide)});
        } else {
            track->moves.push_back({time, value * moveSide});
        }
    }
    if (shift == 0) return;
    Wrap(track->turns, clip.length);
    Wrap(track->moves, clip.length);
}

void ModelReader::FinishMesh() {
    if (_mesh.empty()) return;
    MeshData data = _shape.Take();
    if (data.positions.empty()) Fail("the mesh \"" + _mesh + "\" has no shape");
    if (_model.skeleton.bones.empty()) {
        data.weights.clear();
    } else {
        data.bindPoses = _model.skeleton.BindPoses();
    }
    if (_model.meshes.contains(_mesh)) Fail("there are two meshes \"" + _mesh + "\"");
    if (_model.meshes.empty()) _model.firstMesh = _mesh;
    _model.meshes[_mesh] = std::make_shared<Mesh>(std::move(data));
}

void ModelReader::Fail(const std::string& problem) const {
    throw std::runtime_error(_file + ":" + std::to_string(_line) + ": " + problem);
}

const std::string_view& ModelReader::Word(const Line& line, size_t index) const {
    if (index >= line.words.size()) Fail("\"" + std::string(line.words[0]) + "\" needs more words");
    return line.words[index];
}

float ModelReader::Number(const Line& line, size_t index) const {
    const std::string_view word = Word(line, index);
    float value = 0;
    if (!ParseNumber(word, value)) Fail("\"" + std::string(word) + "\" is no number");
    return value;
}

Vector3 ModelReader::Vector(const Line& line, size_t index) const {
    return {Number(line, index), Number(line, index + 1), Number(line, index + 2)};
}

Color ModelReader::ReadColor(std::string_view word) const {
    const std::string_view name = word.substr(0, word.find('*'));
    Color color;
    if (const auto known = _colors.find(name); known != _colors.end()) {
        color = known->second;
    } else if (!ParseColor(name, color)) {
        Fail("there is no colour \"" + std::string(name) + "\"");
    }
    if (name.size() == word.size()) return color;
    const Line factor{_line, {word.substr(name.size() + 1)}};
    const float brightness = Number(factor, 0);
    return {color.r * brightness, color.g * brightness, color.b * brightness, color.a};
}

void ModelReader::ReadColors(std::string_view word, Ring& ring) const {
    const size_t slash = word.find('/');
    ring.color = ReadColor(word.substr(0, slash));
    ring.other = slash == word.npos ? ring.color : ReadColor(word.substr(slash + 1));
}

BoneWeights ModelReader::Weights(const Line& line, size_t index) const {
    BoneWeights weights;
    weights.bones[0] = uint8_t(FindBone(Word(line, index)));
    if (index + 1 >= line.words.size()) return weights;
    weights.bones[1] = uint8_t(FindBone(line.words[index + 1]));
    weights.shares[1] = uint8_t(std::lround(Clamp01(Number(line, index + 2)) * 255));
    weights.shares[0] = uint8_t(255 - weights.shares[1]);
    return weights;
}

int ModelReader::FindBone(std::string_view name) const {
    const int bone = _model.skeleton.Find(SideName(name));
    if (bone < 0) Fail("there is no bone \"" + SideName(name) + "\"");
    return bone;
}

/// On the mirrored side, "LeftHand" means "RightHand" and the other way round.
std::string ModelReader::SideName(std::string_view name) const {
    if (_otherSide && name.starts_with("Left")) return "Right" + std::string(name.substr(4));
    if (_otherSide && name.starts_with("Right")) return "Left" + std::string(name.substr(5));
    return std::string(name);
}

}  // namespace platform
