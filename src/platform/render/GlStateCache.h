#pragma once

namespace platform {

enum class Blend { None, Alpha, Add, Multiply };
enum class Cull { Back, Front, None };
/// Test and write; test only; neither; the inverted test, which passes where something is in front whose
/// stencil is 0.
enum class Depth { Write, Test, None, Occluded };

/// Fixed-function state of a shader pass.
struct PassState {
    Blend blend = Blend::None;
    Cull cull = Cull::Back;
    Depth depth = Depth::Write;
    float depthOffset = 0;  ///< polygon offset; positive is farther
    int stencil = 0;        ///< written wherever the pass is drawn; 0 writes nothing
    friend bool operator==(const PassState&, const PassState&) = default;
};

/// Shadows OpenGL ES state to skip redundant calls. For the files of this folder only.
class GlStateCache {
 public:
    static void Begin();
    static void End();
    /// Changes with each GL context; object names of an earlier one are invalid.
    static int ContextId();

    static void Use(const PassState& state);
    static void UseProgram(unsigned program);
    static void BindVertexArray(unsigned vertexArray);
    static void BindTexture(int unit, unsigned texture);
    static void CountDraw(long triangles);
};

/// CPU time of the calling thread, in seconds.
double ThreadSeconds();

/// Adds its scope's CPU time to DrawStats::driverSeconds.
class DriverTimer {
 public:
    DriverTimer() : _start(ThreadSeconds()) {}
    ~DriverTimer();
    DriverTimer(const DriverTimer&) = delete;
    DriverTimer& operator=(const DriverTimer&) = delete;

 private:
    double _start;
};

/// RAII owner of one GL object name.
class GlObject {
 public:
    enum class Kind { None, Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program };

    GlObject() = default;
    explicit GlObject(Kind kind);
    GlObject(GlObject&& other) noexcept;
    GlObject& operator=(GlObject&& other) noexcept;
    ~GlObject();

    unsigned Name() const { return _name; }
    explicit operator bool() const { return _name != 0; }

 private:
    Kind _kind = Kind::None;
    unsigned _name = 0;
    int _context = 0;
};

}  // namespace platform
