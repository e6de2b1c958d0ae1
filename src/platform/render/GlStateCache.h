#pragma once

namespace platform {

enum class Blend { None, Alpha, Add, Multiply };
enum class Cull { Back, Front, None };
enum class Depth { Write, Test, None };  ///< tested and written, only tested, neither

/// How a shader pass puts its pixels onto the target.
struct PassState {
    Blend blend = Blend::None;
    Cull cull = Cull::Back;
    Depth depth = Depth::Write;
    float depthOffset = 0;  ///< positive ones push away from the camera
    friend bool operator==(const PassState&, const PassState&) = default;
};

/// What the driver was told last, so that it hears only changes. For the files of this folder.
class GlStateCache {
 public:
    static void Begin();
    static void End();
    /// Counts windows: names given by the driver of an earlier one mean nothing any more.
    static int ContextId();

    static void Use(const PassState& state);
    static void UseProgram(unsigned program);
    static void BindVertexArray(unsigned vertexArray);
    static void BindTexture(int unit, unsigned texture);
    static void CountDraw(long triangles);
};

/// Time that the calling thread has worked, in seconds. Other programs on the machine do not count.
double ThreadSeconds();

/// Times the driver while it lives.
class DriverTimer {
 public:
    DriverTimer() : _start(ThreadSeconds()) {}
    ~DriverTimer();
    DriverTimer(const DriverTimer&) = delete;
    DriverTimer& operator=(const DriverTimer&) = delete;

 private:
    double _start;
};

/// Owns one name that the driver gave out.
class GlObject {
 public:
    enum class Kind { None, Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program };

    GlObject() = default;
    /// Makes a new one of that kind.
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
