#pragma once

#include "platform/animation/ClipBuilder.h"
#include "platform/render/models/Model.h"
#include "platform/render/models/ShapeBuilder.h"
#include "platform/resources/TextLines.h"

#include <functional>
#include <map>
#include <optional>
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
///     rough PART SEED                       moves vertices of the next shapes by this part of their radius
///     tube CORNERS                          followed by its cross-sections:
///         ring x y z  rx ry  COLOR [turn ANGLE] [on BONE [SECOND SHARE]]
///                                           a second colour, COLOR/COLOR, is that of underside or back
///     box x y z  width height depth  COLOR  around that centre
///     face COLOR  x y z  x y z  x y z ...   clockwise as seen from its front
///     blade x y z  x y z  width COLOR COLOR a triangle from foot to tip, for shaders that show both sides
///     add MESH [x y z]                      a mesh from above, once more
///     picture front|above [x y width height]
///                                           how a texture lies on the whole mesh: as seen from there, or
///                                           that part of it, from 0 to 1
///
///     at x y z [turn x y z] [scale s] ... end     the lines between, moved
///     both [DELAY] ... end                  the lines between as they stand, and mirrored to the other side
///                                           with Left and Right exchanged in names. In a clip the other side
///                                           follows later by this part of its length
///
///     sole FOOT HEEL TOE                    where a bone touches the ground, counted forward from its joint
///     limb BONE x y z  RADIUS MASS  [x y z  x y z]
///                                           what it becomes when the figure falls: a capsule to that end,
///                                           and how far it turns about its axes, from and to
///
///     clip NAME SECONDS [loops]             what follows belongs to it
///     turn BONE  time x y z  time x y z ... from its rest; a hand or foot that is placed, from the model
///     move BONE  time x y z ...             from its rest
///     place BONE time x y z ...             brings the joint of a hand or foot to places of the model
///     bend BONE x y z                       where its elbow or knee points
///     step FOOT START STANCE LENGTH HEIGHT [ASIDE]
///                                           comes down at this part of the clip, stands for that part of it
///                                           while the ground carries it back by LENGTH, then swings forward
///     value PARAMETER  time value ...       an animator's parameter that changes along
///     event time NAME
class ModelReader {
 public:
    /// Raises an error that names file and line when something is wrong.
    static Model Read(std::string_view file, std::string_view text);

 private:
    using Lines = std::span<const TextLine>;
    struct Picture {
        bool fromAbove;
        Rect part;
        void LayOn(MeshData& mesh) const;
    };

    void Run(Lines lines);
    /// The lines of a block that begins at the front; they end before its "end".
    Lines Block(Lines lines);
    void At(Lines block, const TextLine& line);
    void Both(Lines block, const TextLine& line);
    size_t Tube(Lines lines);
    void AddMesh(const TextLine& line);
    Ring ReadRing(const TextLine& line);
    void AddBone(const TextLine& line);
    void AddLimb(const TextLine& line);
    /// False when it is no command of a clip.
    bool AddToClip(const TextLine& line);
    void AddKeys(const TextLine& line, float delay);
    void ReadPicture(const TextLine& line);
    void FinishMesh();
    void FinishClip();

    [[noreturn]] void Fail(const std::string& problem) const;
    Color ReadColor(std::string_view word) const;
    void ReadColors(std::string_view word, Ring& ring) const;
    BoneWeights Weights(const TextLine& line, size_t index) const;
    int FindBone(std::string_view name) const;
    std::string SideName(std::string_view name) const;

    const TextLine* _line = nullptr;
    Model _model;
    std::map<std::string, Color, std::less<>> _colors;

    ShapeBuilder _shape;
    std::string _mesh;  // empty before the first one
    BoneWeights _weights;
    std::optional<Picture> _picture;
    Matrix _placement{1};
    std::optional<ClipBuilder> _clip;
    bool _otherSide = false;
    float _delay = 0;
};

}  // namespace platform
