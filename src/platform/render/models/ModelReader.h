#pragma once

#include "platform/render/models/ClipBuilder.h"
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

// clang-format off
/// Parses a .model file: one command per line, "# " starts a comment. Lengths are world units, angles degrees;
/// models face +z.
///
///     color NAME #rrggbb                   used as NAME, or NAME*0.8 to scale its brightness
///     bone NAME PARENT x y z               the root's parent is "none"
///     skeleton PATH                        uses another model's skeleton (clothes, shared clips)
///
///     mesh NAME                            starts a mesh; the last one is the model's main mesh
///     skin BONE [SECOND WEIGHT]            skin weights of the following shapes
///     jitter AMOUNT SEED                   displaces their vertices by up to AMOUNT x the ring's radius
///     tube SIDES                           lofts the rings that follow:
///         ring x y z  rx ry  COLOR[/UNDERSIDE] [rotate ANGLE] [skin BONE [SECOND WEIGHT]]
///     box x y z  width height depth  COLOR
///     face COLOR  x y z  x y z  x y z ...  convex polygon, clockwise from the front
///     blade x y z  x y z  width COLOR COLOR    one triangle from root to tip, for double-sided shaders
///     instance MESH [x y z]                appends a copy of an earlier mesh
///     uv front|top [x y width height]      planar UV projection of the whole mesh, into a part of the texture
///
///     at x y z [rotate x y z] [scale s] ... end    transforms the enclosed lines
///     mirror [DELAY] ... end               runs the enclosed lines twice, the second time mirrored in x with
///                                          Left and Right swapped in names, DELAY (0..1) later in a clip
///
///     sole FOOT HEEL TOE                   contact points of a foot, along z from its joint
///     ragdoll BONE x y z RADIUS MASS [x y z  x y z]
///                                          ragdoll capsule from the joint to x y z, with min and max angles
///
///     clip NAME SECONDS [loop]             starts an animation clip
///     rotate BONE  time x y z ...          keyframes from the rest pose (in model space for an IK hand or foot)
///     translate BONE  time x y z ...       keyframes from the rest pose
///     ik BONE  time x y z ...              two-bone IK target of a hand or foot, in model space
///     pole BONE x y z                      direction in which its elbow or knee bends
///     step FOOT START STANCE LENGTH HEIGHT [ASIDE]
///                                          gait cycle: lands at phase START, stays planted for STANCE of the
///                                          clip while moving back by LENGTH, then swings forward
///     curve PARAMETER  time value ...      drives an animator parameter
///     event time NAME
// clang-format on
class ModelReader {
 public:
    /// Throws with file and line on a syntax error.
    static Model Read(std::string_view file, std::string_view text);

 private:
    using Lines = std::span<const TextLine>;
    struct UvProjection {
        bool fromTop;
        Rect part;
        void Apply(MeshData& mesh) const;
    };

    void Run(Lines lines);
    /// The body of the block that starts at the first line, without its "end".
    Lines Block(Lines lines);
    void At(Lines block, const TextLine& line);
    void Mirror(Lines block, const TextLine& line);
    size_t Tube(Lines lines);
    void AddMesh(const TextLine& line);
    Ring ReadRing(const TextLine& line);
    void AddBone(const TextLine& line);
    void AddRagdollLimb(const TextLine& line);
    /// False if the line is not a clip command.
    bool AddToClip(const TextLine& line);
    void AddKeys(const TextLine& line, float delay);
    void ReadUvProjection(const TextLine& line);
    void FinishMesh();
    void FinishClip();

    [[noreturn]] void Fail(const std::string& problem) const;
    Color ReadColor(std::string_view word) const;
    void ReadColors(std::string_view word, Ring& ring) const;
    BoneWeights Weights(const TextLine& line, size_t index) const;
    int FindBone(std::string_view name) const;
    std::string MirroredName(std::string_view name) const;

    const TextLine* _line = nullptr;
    Model _model;
    std::map<std::string, Color, std::less<>> _colors;

    ShapeBuilder _shape;
    std::string _mesh;  // empty before the first one
    BoneWeights _weights;
    std::optional<UvProjection> _uvProjection;
    Matrix _transform{1};
    std::optional<ClipBuilder> _clip;
    bool _mirrored = false;
    float _delay = 0;
};

}  // namespace platform
