/*
 * Reads the text of a model file as a list of commands and builds the model from them in one pass.
 * Run handles the lines in order and calls itself for the blocks of "at" and "mirror"; the
 * transform, skin weights, colours and mirror flag are shared state that changes what later lines
 * mean. Shapes and keyframes collect until the next "mesh" or "clip" line, or the end of the text,
 * closes them. Names are looked up at once, so bones, colours and meshes must be declared above
 * their first use.
 */
#include "platform/render/models/ModelReader.h"

#include "platform/base/Math.h"
#include "platform/base/text/Words.h"
#include "platform/scene/Fields.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace platform {

Model ModelReader::Read(std::string_view file, std::string_view text) {
    const std::vector<TextLine> lines = ReadTextLines(file, text);
    ModelReader reader;
    // The reader keeps a pointer to the current line for its error messages, so `lines` must
    // outlive these calls. The last mesh and clip have no following command to close them, hence
    // the two Finish calls.
    reader.Run(lines);
    reader.FinishMesh();
    reader.FinishClip();
    return std::move(reader._model);
}

void ModelReader::Run(Lines lines) {
    while (!lines.empty()) {
        const TextLine& line = lines.front();
        _line = &line;
        const std::string_view command = line.words[0];
        // How many lines the command takes up. Commands that read further lines raise it, so that
        // the loop does not run those lines again.
        size_t used = 1;
        if (command == "at" || command == "mirror") {
            const Lines block = Block(lines);
            command == "at" ? At(block, line) : Mirror(block, line);
            // The block plus its opening line and its "end": three inner lines make five.
            used = block.size() + 2;
        } else if (command == "tube") {
            used = Tube(lines);
        } else if (command == "box") {
            // Words 1 to 3 are the centre, 4 to 6 the full size. The box becomes a tube with four
            // sides: a height of 2 puts the low ring 1 below the centre and the high ring 1 above
            // it.
            const Vector3 center = line.Vector(1);
            const Vector3 half = line.Vector(4) * 0.5f;
            Ring low{center - Vector3(0, half.y, 0), {half.x, half.z}, 0, {}, {}, _weights};
            ReadColors(line.Word(7), low);
            Ring high = low;
            high.center.y += half.y * 2;
            _shape.Tube({low, high}, 4);
        } else if (command == "face") {
            std::vector<Vector3> corners;
            for (size_t i = 2; i < line.words.size(); i += 3) corners.push_back(line.Vector(i));
            if (corners.size() < 3) Fail("a face needs three corners");
            _shape.Face(corners, ReadColor(line.Word(1)), _weights);
        } else if (command == "blade") {
            _shape.Blade(line.Vector(1), line.Vector(4), line.Number(7), ReadColor(line.Word(8)),
                         ReadColor(line.Word(9)), _weights);
        } else if (command == "jitter") {
            _shape.SetJitter(line.Number(1), int(line.Number(2)));
        } else if (command == "skin") {
            // Stays in force for all later shapes, across "mesh" lines too, until another "skin"
            // line; only "mirror" puts the earlier weights back.
            _weights = Weights(line, 1);
        } else if (command == "instance") {
            AddMesh(line);
        } else if (command == "uv") {
            ReadUvProjection(line);
        } else if (command == "mesh") {
            // Must come before the new name is set, because FinishMesh stores the collected shapes
            // under the old one.
            FinishMesh();
            _mesh = line.Word(1);
        } else if (command == "color") {
            _colors[std::string(line.Word(1))] = ReadColor(line.Word(2));
        } else if (command == "bone") {
            AddBone(line);
        } else if (command == "skeleton") {
            const ModelPtr other = Model::Load(line.Word(1));
            if (!other) Fail("there is no model \"" + std::string(line.words[1]) + "\"");
            // Copies the skeleton and replaces any bones declared so far. Later "bone" and "sole"
            // lines change this copy, not the shared model it came from.
            _model.skeleton = other->skeleton;
        } else if (command == "sole") {
            Bone& foot = _model.skeleton.bones[size_t(FindBone(line.Word(1)))];
            foot.heel = line.Number(2);
            foot.toe = line.Number(3);
        } else if (command == "ragdoll") {
            AddRagdollLimb(line);
        } else if (command == "clip") {
            FinishClip();
            // ClipBuilder divides by the length to turn times into phases and to wrap keyframes,
            // so zero must not get through.
            if (line.Number(2) <= 0) Fail("a clip needs a positive length");
            const bool loops = line.words.size() > 3;
            if (loops && line.words[3] != "loop") Fail("expected \"loop\" or nothing");
            _clip.emplace(std::string(line.words[1]), line.Number(2), loops);
        } else if (!AddToClip(line)) {
            Fail("\"" + std::string(command) + "\" is no command");
        }
        lines = lines.subspan(used);
    }
}

// Returns the lines between the first line, which must open a block, and its matching "end". For
// "at", "mirror", "end", "end" the depth goes 1, 2, 1, 0, and the result is the two middle lines:
// the inner "end" stays in, for the nested call to find. If no match is found, the error names the
// opening line, which is still the current one.
ModelReader::Lines ModelReader::Block(Lines lines) {
    int open = 0;
    for (size_t i = 0; i < lines.size(); ++i) {
        const std::string_view command = lines[i].words[0];
        if (command == "at" || command == "mirror") ++open;
        if (command == "end" && --open == 0) return lines.subspan(1, i - 1);
    }
    Fail("its \"end\" is missing");
}

// Options follow the position from word 4 on: "rotate" takes four words with its angles, "scale"
// takes two.
void ModelReader::At(Lines block, const TextLine& line) {
    Quaternion rotation = NoRotation;
    float scale = 1;
    for (size_t i = 4; i < line.words.size();) {
        if (line.words[i] == "rotate") {
            rotation = FromEuler(line.Vector(i + 1));
            i += 4;
        } else if (line.words[i] == "scale") {
            scale = line.Number(i + 1);
            i += 2;
        } else {
            Fail("\"" + std::string(line.words[i]) + "\" is neither rotate nor scale");
        }
    }
    const Matrix before = _transform;
    // The new transform goes on the right, so it acts within the enclosing block: "at 0 1 0"
    // inside "at 1 0 0 scale 2" puts its origin at (1, 2, 0). The shape builder and AddBone must
    // see the same transform, so both copies change together, here and when the block ends.
    _transform = before * TransformMatrix(line.Vector(1), rotation, Vector3(scale));
    _shape.SetTransform(_transform);
    Run(block);
    _transform = before;
    _shape.SetTransform(_transform);
}

// Runs the block twice, first as written and then reflected, with left and right swapped in bone
// names. A nested "mirror" gets through the first run and fails in the second, because a single
// flag cannot describe two reflections.
void ModelReader::Mirror(Lines block, const TextLine& line) {
    if (_mirrored) Fail("\"mirror\" cannot be nested");
    const BoneWeights weights = _weights;
    Run(block);
    const Matrix before = _transform;
    // The reflection goes on the left, so it mirrors across the model's x = 0 plane, wherever the
    // enclosing blocks have moved the origin.
    _transform = TransformMatrix({0, 0, 0}, NoRotation, {-1, 1, 1}) * before;
    _shape.SetTransform(_transform);
    // The second run has to start with the same weights as the first, not with those the block's
    // last "skin" line left. Weights set before the block keep their bones; only names read inside
    // it are swapped.
    _weights = weights;
    _mirrored = true;
    // A fraction of the clip's length: 0.5 puts the two sides half a cycle apart.
    _delay = line.words.size() > 1 ? line.Number(1) : 0;
    Run(block);
    _mirrored = false;
    _transform = before;
    _shape.SetTransform(_transform);
    _weights = weights;
}

// Adds a copy of a finished mesh to the current one. The mesh being built is not in the map yet,
// so it cannot contain itself.
void ModelReader::AddMesh(const TextLine& line) {
    const auto mesh = _model.meshes.find(line.Word(1));
    if (mesh == _model.meshes.end()) Fail("there is no mesh \"" + std::string(line.words[1]) + "\" above");
    MeshData shape = mesh->second->Data();
    for (BoneWeights& weights : shape.weights) {
        // Going from index to name and back lets FindBone swap left and right in a mirrored block.
        // Elsewhere the index comes out unchanged.
        for (uint8_t& bone : weights.bones) bone = uint8_t(FindBone(_model.skeleton.bones[bone].name));
    }
    if (line.words.size() > 2)
        _shape.SetTransform(_transform * TransformMatrix(line.Vector(2), NoRotation, Vector3(1)));
    _shape.Add(shape);
    _shape.SetTransform(_transform);
}

// Reads the "ring" lines that follow and returns the number of lines used, its own included: three
// rings give 4.
size_t ModelReader::Tube(Lines lines) {
    const int corners = int(lines.front().Number(1));
    if (corners < 3 || corners > 64) Fail("a tube has 3 to 64 sides");
    std::vector<Ring> rings;
    size_t used = 1;
    for (; used < lines.size() && lines[used].words[0] == "ring"; ++used) {
        // Makes an error in a ring name the ring's line instead of the tube's.
        _line = &lines[used];
        rings.push_back(ReadRing(lines[used]));
    }
    if (rings.size() < 2) Fail("a tube needs two rings");
    _shape.Tube(rings, corners);
    return used;
}

Ring ModelReader::ReadRing(const TextLine& line) {
    // Starts with the weights in force, which a "skin" option replaces for this ring alone.
    Ring ring{line.Vector(1), {line.Number(4), line.Number(5)}, 0, {}, {}, _weights};
    ReadColors(line.Word(6), ring);
    for (size_t i = 7; i < line.words.size(); i += 2) {
        if (line.words[i] == "rotate") {
            ring.twist = line.Number(i + 1);
        } else if (line.words[i] == "skin") {
            ring.weights = Weights(line, i + 1);
            // "skin" takes the rest of the line, so "rotate" has to come before it.
            break;
        } else {
            Fail("\"" + std::string(line.words[i]) + "\" is neither rotate nor skin");
        }
    }
    return ring;
}

// In a mirrored block the name and the parent are both swapped, so a left arm yields a right arm
// joined to the right shoulder. A name without a side would come up twice and fail as a duplicate.
void ModelReader::AddBone(const TextLine& line) {
    const std::string name = MirroredName(line.Word(1));
    if (_model.skeleton.Find(name) >= 0) Fail("there are two bones \"" + name + "\"");
    const int parent = line.Word(2) == "none" ? -1 : FindBone(line.words[2]);
    // The first bone must be the root and each later one must hang from a bone above it. Parents
    // therefore have lower indices than their children, and index 0 is the root.
    if ((parent < 0) != _model.skeleton.bones.empty()) Fail("only the first bone has no parent");
    // Positions are stored in model space, with the transform of the enclosing blocks applied.
    _model.skeleton.bones.push_back({name, parent, _transform * Vector4(line.Vector(3), 1)});
}

void ModelReader::AddRagdollLimb(const TextLine& line) {
    RagdollLimb limb{FindBone(line.Word(1)), line.Vector(2), line.Number(5), line.Number(6)};
    if (line.words.size() > 7) {
        limb.minAngles = line.Vector(7);
        limb.maxAngles = line.Vector(10);
    }
    if (_mirrored) {
        limb.end.x *= -1;
        // A reflection in x reverses turns about y and z but not about x. Negating also swaps the
        // roles of the limits: -10 to 40 becomes -40 to 10.
        for (const int axis : {1, 2}) {
            std::swap(limb.minAngles[axis], limb.maxAngles[axis]);
            limb.minAngles[axis] *= -1;
            limb.maxAngles[axis] *= -1;
        }
    }
    _model.ragdoll.push_back(limb);
}

// Returns false for a word that is no clip command, which Run then reports as unknown. A known
// command outside a clip fails here with its own message.
bool ModelReader::AddToClip(const TextLine& line) {
    const std::string_view command = line.words[0];
    const bool moves = command == "rotate" || command == "translate" || command == "ik";
    if (!moves && command != "step" && command != "pole" && command != "curve" && command != "event")
        return false;
    if (!_clip) Fail("\"" + std::string(command) + "\" is only valid in a clip");
    // Keyframes and events are timed in seconds, so the delay is scaled by the length. A step
    // starts at a phase and takes the fraction itself; 0.8 + 0.5 gives 1.3, which FootPosition
    // wraps to 0.3.
    const float delay = _mirrored ? _delay * _clip->Length() : 0;
    if (moves) {
        AddKeys(line, delay);
    } else if (command == "step") {
        const int foot = FindBone(line.Word(1));
        if (!_model.skeleton.bones[size_t(foot)].IsFoot()) Fail("\"step\" needs a bone with a sole");
        _clip->SetStep(foot, {line.Number(2) + (_mirrored ? _delay : 0), line.Number(3), line.Number(4),
                              line.Number(5), line.words.size() > 6 ? line.Number(6) : 0});
    } else if (command == "pole") {
        _clip->SetPole(FindBone(line.Word(1)), line.Vector(2) * Vector3(_mirrored ? -1 : 1, 1, 1));
    } else if (command == "curve") {
        std::vector<Curve::Point> points;
        for (size_t i = 2; i < line.words.size(); i += 2)
            points.push_back({line.Number(i), line.Number(i + 1)});
        _clip->SetCurve(line.Word(1), points);
    } else {
        _clip->AddEvent(line.Number(1) + delay, std::string(line.Word(2)));
    }
    return true;
}

void ModelReader::AddKeys(const TextLine& line, float delay) {
    const int bone = FindBone(line.Word(1));
    const bool turns = line.words[0] == "rotate";
    // Mirroring negates x of a position, and y and z of a rotation.
    const Vector3 side = !_mirrored ? Vector3(1, 1, 1) : turns ? Vector3(1, -1, -1) : Vector3(-1, 1, 1);
    ClipBuilder::Keyframes keys;
    // Each key is four words, a time and three values. A delayed time may lie past the end, and a
    // looping clip wraps it around.
    for (size_t i = 2; i < line.words.size(); i += 4)
        keys.push_back({line.Number(i) + delay, line.Vector(i + 1) * side});
    if (turns) {
        _clip->Rotate(bone, keys);
    } else if (line.words[0] == "translate") {
        _clip->Translate(bone, keys);
    } else {
        // SolveLimb needs a lower bone, an upper bone and a parent above that, so the upper bone
        // must not be the root, index 0.
        const int lower = _model.skeleton.bones[size_t(bone)].parent;
        if (lower < 0 || _model.skeleton.bones[size_t(lower)].parent <= 0)
            Fail("\"ik\" needs the end of a two-bone chain");
        _clip->SetIkTarget(bone, keys);
    }
}

// Bakes against the skeleton as it stands now, so soles and bones that the clip relies on must be
// declared before the clip is closed.
void ModelReader::FinishClip() {
    if (_clip) _model.clips.push_back(_clip->Take(_model.skeleton));
    _clip.reset();
}

// Affects the mesh being built and is cleared when that is finished, so a "uv" line between two
// meshes belongs to the one above it.
void ModelReader::ReadUvProjection(const TextLine& line) {
    if (line.Word(1) != "front" && line.words[1] != "top") Fail("\"uv\" projects from front or top");
    _uvProjection = {line.words[1] == "top", {0, 0, 1, 1}};
    if (line.words.size() > 2)
        _uvProjection->part = {line.Number(2), line.Number(3), line.Number(4), line.Number(5)};
}

// Maps the mesh's bounding box onto `part` of the texture. It reads the first position, so the
// mesh must not be empty; FinishMesh checks that beforehand.
void ModelReader::UvProjection::Apply(MeshData& mesh) const {
    Box box{mesh.positions[0], mesh.positions[0]};
    for (const Vector3 position : mesh.positions) box.Include(position);
    // The minimum keeps a mesh that is flat along an axis from dividing by zero.
    const Vector3 size = glm::max(box.Size(), Vector3(1e-5f));
    mesh.uvs.clear();
    for (const Vector3 position : mesh.positions) {
        const Vector3 place = (position - box.min) / size;
        // Seen from the front, +x is on the left.
        const Vector2 seen = fromTop ? Vector2(place.x, place.z) : Vector2(1 - place.x, place.y);
        // From the front, a place of (0.25, 0.5) is seen at (0.75, 0.5); in a part at (0.5, 0) of
        // size (0.5, 1) it lands on (0.875, 0.5).
        mesh.uvs.push_back(Vector2(part.x, part.y) + seen * Vector2(part.width, part.height));
    }
}

// Does nothing before the first "mesh" line. Otherwise it takes the collected shapes, which leaves
// the builder ready for the next mesh.
void ModelReader::FinishMesh() {
    if (_mesh.empty()) return;
    MeshData data = _shape.Take();
    if (data.positions.empty()) Fail("the mesh \"" + _mesh + "\" has no shape");
    if (_uvProjection) _uvProjection->Apply(data);
    _uvProjection.reset();
    // Without bones the weights refer to nothing and are dropped. With bones, the bind poses come
    // from the skeleton as declared up to here.
    if (_model.skeleton.bones.empty()) {
        data.weights.clear();
    } else {
        data.bindPoses = _model.skeleton.BindPoses();
    }
    if (_model.meshes.contains(_mesh)) Fail("there are two meshes \"" + _mesh + "\"");
    // Overwritten by each mesh, so the last one remains the main mesh.
    _model.mainMesh = _mesh;
    _model.meshes[_mesh] = std::make_shared<Mesh>(std::move(data));
}

// Callers count on this not returning: Block has no return statement after it, and FindBone would
// hand out a negative index.
void ModelReader::Fail(const std::string& problem) const { _line->Fail(problem); }

// Accepts a colour with an optional brightness. With "wood" defined as (0.6, 0.4, 0.2), "wood*0.5"
// gives (0.3, 0.2, 0.1) and keeps its alpha. The file's own names are tried before ParseColor, so
// they take precedence.
Color ModelReader::ReadColor(std::string_view word) const {
    const std::string_view name = word.substr(0, word.find('*'));
    Color color;
    if (const auto known = _colors.find(name); known != _colors.end()) {
        color = known->second;
    } else if (!ParseColor(name, color)) {
        Fail("there is no colour \"" + std::string(name) + "\"");
    }
    if (name.size() == word.size()) return color;
    float brightness = 0;
    if (!ParseNumber(word.substr(name.size() + 1), brightness))
        Fail("\"" + std::string(word) + "\" is no colour");
    return {color.r * brightness, color.g * brightness, color.b * brightness, color.a};
}

// Two colours are separated by a slash; a single one serves for both.
void ModelReader::ReadColors(std::string_view word, Ring& ring) const {
    const size_t slash = word.find('/');
    ring.color = ReadColor(word.substr(0, slash));
    ring.other = slash == word.npos ? ring.color : ReadColor(word.substr(slash + 1));
}

BoneWeights ModelReader::Weights(const TextLine& line, size_t index) const {
    BoneWeights weights;
    weights.bones[0] = uint8_t(FindBone(line.Word(index)));
    if (index + 1 >= line.words.size()) return weights;
    weights.bones[1] = uint8_t(FindBone(line.words[index + 1]));
    // The number is the second bone's share: 0.25 rounds to 64 and leaves 191 for the first.
    // Taking the remainder keeps the sum at exactly 255, however the share is rounded.
    weights.weights[1] = uint8_t(std::lround(Clamp01(line.Number(index + 2)) * 255));
    weights.weights[0] = uint8_t(255 - weights.weights[1]);
    return weights;
}

// Takes the name as written in the file and swaps sides itself, so callers must not pass one that
// is already mirrored.
int ModelReader::FindBone(std::string_view name) const {
    const int bone = _model.skeleton.Find(MirroredName(name));
    if (bone < 0) Fail("there is no bone \"" + MirroredName(name) + "\"");
    return bone;
}

/// On the mirrored side, "LeftHand" means "RightHand" and the other way round.
std::string ModelReader::MirroredName(std::string_view name) const {
    if (_mirrored && name.starts_with("Left")) return "Right" + std::string(name.substr(4));
    if (_mirrored && name.starts_with("Right")) return "Left" + std::string(name.substr(5));
    return std::string(name);
}

}  // namespace platform
