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
class DrawingState {
 public:
    static void Begin();
    static void End();
    /// Counts windows: names given by the driver of an earlier one mean nothing any more.
    static int WindowNumber();

    static void Use(const PassState& state);
    static void UseProgram(unsigned program);
    static void UseVertices(unsigned vertexArray);
    static void UseTexture(int unit, unsigned texture);
    static void CountDraw(long triangles);
};

/// Time that the calling thread has worked, in seconds. Other programs on the machine do not count.
double ThreadSeconds();

/// Times the driver while it lives.
class DriverTime {
 public:
    DriverTime() : _start(ThreadSeconds()) {}
    ~DriverTime();
    DriverTime(const DriverTime&) = delete;
    DriverTime& operator=(const DriverTime&) = delete;

 private:
    double _start;
};

/// Owns one name that the driver gave out.
class DriverObject {
 public:
    enum class Kind { None, Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program };

    DriverObject() = default;
    /// Makes a new one of that kind.
    explicit DriverObject(Kind kind);
    DriverObject(DriverObject&& other) noexcept;
    DriverObject& operator=(DriverObject&& other) noexcept;
    ~DriverObject();

    unsigned Name() const { return _name; }
    explicit operator bool() const { return _name != 0; }

 private:
    Kind _kind = Kind::None;
    unsigned _name = 0;
    int _window = 0;
};

}  // namespace platform
