#pragma once

#include "platform/render/models/Model.h"
#include "platform/render/models/ShapeBuilder.h"

#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// Reads a model file. Each line is a command; # begins a comment, except in a colour. Lengths are in world
/// units, angles in degrees; models face +z.
///
///     color NAME #rrggbb                    later written as NAME, or NAME*0.8 for a darker one
///     bone NAME PARENT x y z                the first one has the parent "none"
///     bones PATH                            those of another model, for clothes that fit it
///
///     mesh NAME                             what follows belongs to it
///     on BONE [SECOND SHARE]                which bones move the next shapes, with the second one's part
///     rough PART SEED                       moves vertices of the next shapes by up to this part of their
///     radius tube CORNERS                          followed by its cross-sections:
///         ring x y z  rx ry  COLOR [turn ANGLE] [on BONE [SECOND SHARE]]
///                                           a second colour, COLOR/COLOR, is that of the underside, or of
///                                           the back
///     box x y z  width height depth  COLOR  around that centre
///     face COLOR  x y z  x y z  x y z ...   clockwise as seen from its front
///     blade x y z  x y z  width COLOR COLOR a triangle from foot to tip, for shaders that show both sides
///     add MESH                              a mesh from above, once more
///
///     at x y z [turn x y z] [scale s] ... end     the lines between, moved
///     both [DELAY] ... end                  the lines between twice: as they stand, and mirrored to the
///     other side
///                                           with Left and Right exchanged in names. In a clip the other side
///                                           follows later by this part of its length
///
///     clip NAME SECONDS [loops]
///     turn BONE  time x y z  time x y z ...
///     move BONE  time x y z ...
///     event time NAME
class ModelReader {
 public:
    /// Raises an error that names file and line when something is wrong.
    static Model Read(std::string_view file, std::string_view text);

 private:
    struct Line {
        int number;
        std::vector<std::string_view> words;
    };
    using Lines = std::span<const Line>;

    explicit ModelReader(std::string_view file) : _file(file) {}

    void Run(Lines lines);
    /// The lines of a block that begins at the front; they end before its "end".
    Lines Block(Lines lines);
    void At(Lines block, const Line& line);
    void Both(Lines block, const Line& line);
    size_t Tube(Lines lines);
    Ring ReadRing(const Line& line);
    void AddBone(const Line& line);
    void AddKeys(const Line& line);
    void FinishMesh();

    [[noreturn]] void Fail(const std::string& problem) const;
    const std::string_view& Word(const Line& line, size_t index) const;
    float Number(const Line& line, size_t index) const;
    Vector3 Vector(const Line& line, size_t index) const;
    Color ReadColor(std::string_view word) const;
    void ReadColors(std::string_view word, Ring& ring) const;
    BoneWeights Weights(const Line& line, size_t index) const;
    int FindBone(std::string_view name) const;
    std::string SideName(std::string_view name) const;

    std::string _file;
    int _line = 0;
    Model _model;
    std::map<std::string, Color, std::less<>> _colors;

    ShapeBuilder _shape;
    std::string _mesh;  // empty before the first one
    BoneWeights _weights;
    Matrix _placement{1};
    bool _otherSide = false;
    float _delay = 0;
};

}  // namespace platform
