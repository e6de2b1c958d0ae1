/*
 * Remembers the OpenGL state last set, so that calls repeating it are left out, and owns driver
 * names. Begin forgets what an earlier window was told; Use and its siblings compare with the
 * memory and send changes. DriverObject makes and deletes names and takes deleted textures, vertex
 * arrays and programs out of that memory. The comparisons hold as long as changes to program,
 * vertex array, textures and pass state go through here.
 */
#include "platform/render/DrawingState.h"

#include "platform/render/Drawing.h"
#include "platform/render/VertexBuffer.h"
#include "platform/render/Window.h"

#include <array>
#include <ctime>
#include <stdexcept>
#include <utility>

#include <epoxy/gl.h>

namespace platform {
namespace {

struct Told {
    PassState pass;
    bool passKnown = false;
    bool facesSwapped = false;
    unsigned program = 0;
    unsigned vertices = 0;
    std::array<unsigned, 16> textures{};
    int unit = 0;
};
Told told;
int windows = 0;
DrawCounts counts;

void Switch(GLenum capability, bool on) { on ? glEnable(capability) : glDisable(capability); }

}  // namespace

void DrawingState::Begin() {
    ++windows;
    told = {};
    // The default of 4 pads rows: 5 pixels of one byte would be read as 8 bytes a row.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    VertexBuffer::SetAbsentValues();
}

// Counting here too makes the names of the closed window invalid before another one opens.
void DrawingState::End() { ++windows; }

int DrawingState::WindowNumber() { return windows; }

void DrawingState::Use(const PassState& pass) {
    if (told.passKnown && told.pass == pass) return;
    told.passKnown = true;
    told.pass = pass;
    Switch(GL_BLEND, pass.blend != Blend::None);
    switch (pass.blend) {  // pixels carry their opacity multiplied in
        case Blend::None:
            break;
        case Blend::Alpha:
            // Half-opaque white is stored as 0.5, so over 0.2 it gives 0.5 + 0.2 * 0.5 = 0.6.
            glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
            break;
        case Blend::Add:
            glBlendFunc(GL_ONE, GL_ONE);
            break;
        case Blend::Multiply:
            glBlendFunc(GL_DST_COLOR, GL_ZERO);
            break;
    }
    Switch(GL_CULL_FACE, pass.cull != Cull::None);
    glCullFace(pass.cull == Cull::Front ? GL_FRONT : GL_BACK);
    glFrontFace(told.facesSwapped ? GL_CCW : GL_CW);
    Switch(GL_DEPTH_TEST, pass.depth != Depth::None);
    // Equal depth passes, so a later pass over the same geometry still shows.
    glDepthFunc(GL_LEQUAL);
    glDepthMask(pass.depth == Depth::Write);
    Switch(GL_POLYGON_OFFSET_FILL, pass.depthOffset != 0);
    glPolygonOffset(pass.depthOffset, pass.depthOffset);
}

void DrawingState::UseProgram(unsigned program) {
    if (told.program != program) glUseProgram(program);
    told.program = program;
}

void DrawingState::UseVertices(unsigned vertexArray) {
    if (told.vertices != vertexArray) glBindVertexArray(vertexArray);
    told.vertices = vertexArray;
}

void DrawingState::UseTexture(int unit, unsigned texture) {
    // Returning here may leave a different unit active. The unit has to lie from 0 to 15, as the
    // array has 16 places.
    if (told.textures[unit] == texture) return;
    if (told.unit != unit) glActiveTexture(GL_TEXTURE0 + unit);
    told.unit = unit;
    glBindTexture(GL_TEXTURE_2D, texture);
    told.textures[unit] = texture;
}

void DrawingState::CountDraw(long triangles) {
    ++counts.calls;
    counts.triangles += triangles;
}

double ThreadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// Timers that overlap on a thread add their shared time twice.
DriverTime::~DriverTime() { counts.driverSeconds += ThreadSeconds() - _start; }

DriverObject::DriverObject(Kind kind) : _kind(kind), _window(windows) {
    if (!Window::Current()) throw std::logic_error("there is no window yet, so nothing can be drawn");
    switch (kind) {
        case Kind::None:
            break;
        case Kind::Texture:
            glGenTextures(1, &_name);
            break;
        case Kind::Buffer:
            glGenBuffers(1, &_name);
            break;
        case Kind::VertexArray:
            glGenVertexArrays(1, &_name);
            break;
        case Kind::Framebuffer:
            glGenFramebuffers(1, &_name);
            break;
        case Kind::Renderbuffer:
            glGenRenderbuffers(1, &_name);
            break;
        case Kind::Program:
            _name = glCreateProgram();
            break;
    }
}

DriverObject::DriverObject(DriverObject&& other) noexcept
    : _kind(other._kind), _name(std::exchange(other._name, 0)), _window(other._window) {}

// After the swap the old name belongs to the other object, whose destructor deletes it.
DriverObject& DriverObject::operator=(DriverObject&& other) noexcept {
    std::swap(_kind, other._kind);
    std::swap(_name, other._name);
    std::swap(_window, other._window);
    return *this;
}

DriverObject::~DriverObject() {
    // A name from an earlier window may by now belong to an object of the new one, which deleting
    // would destroy.
    if (!_name || _window != windows) return;
    switch (_kind) {  // the driver may give the name out again, so nothing remembers it
        case Kind::None:
            break;
        case Kind::Texture:
            for (unsigned& bound : told.textures) {
                if (bound == _name) bound = 0;
            }
            glDeleteTextures(1, &_name);
            break;
        case Kind::Buffer:
            glDeleteBuffers(1, &_name);
            break;
        case Kind::VertexArray:
            if (told.vertices == _name) told.vertices = 0;
            glDeleteVertexArrays(1, &_name);
            break;
        case Kind::Framebuffer:
            glDeleteFramebuffers(1, &_name);
            break;
        case Kind::Renderbuffer:
            glDeleteRenderbuffers(1, &_name);
            break;
        case Kind::Program:
            // OpenGL keeps a deleted program alive while it is in use, so it is put out of use
            // first.
            if (told.program == _name) DrawingState::UseProgram(0);
            glDeleteProgram(_name);
            break;
    }
}

void SwapFaces(bool swapped) {
    if (told.facesSwapped == swapped) return;
    told.facesSwapped = swapped;
    // The facing is sent by Use, which would skip an unchanged pass; the swap takes effect with
    // the next Use.
    told.passKnown = false;
}

bool AreFacesSwapped() { return told.facesSwapped; }

DrawCounts TakeDrawCounts() { return std::exchange(counts, {}); }

}  // namespace platform
