/*
 * Keeps a shadow copy of GL state and skips calls that would set what the shadow already holds.
 * Begin needs a current context and resets the shadow to the defaults of a fresh one; Begin and
 * End both advance the context id. A GL object remembers the id it was created under, and its
 * destructor compares the two before deleting. Deleting an object also clears its name from the
 * shadow, so that a reused name is bound again. Draw counts and driver time gather in one shared
 * struct until they are taken.
 */
#include "platform/render/GlStateCache.h"

#include "platform/render/RenderTarget.h"
#include "platform/render/VertexBuffer.h"
#include "platform/render/Window.h"

#include <array>
#include <ctime>
#include <stdexcept>
#include <utility>

#include <epoxy/gl.h>

namespace platform {
namespace {

struct CachedState {
    PassState pass;
    // While this is false, the next Use sends the whole pass state, whatever `pass` holds.
    bool passKnown = false;
    bool windingFlipped = false;
    unsigned program = 0;
    unsigned vertices = 0;
    std::array<unsigned, 16> textures{};
    int unit = 0;
};
CachedState cached;
int contextId = 0;
DrawStats counts;

void Switch(GLenum capability, bool on) { on ? glEnable(capability) : glDisable(capability); }

}  // namespace

void GlStateCache::Begin() {
    ++contextId;
    // Zeros match a new context: no program, vertex array or texture is bound, and unit 0 is
    // active.
    cached = {};
    // Rows are tightly packed. With GL's default alignment of 4, a row of 5 one-byte pixels would
    // be read as 8 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    VertexBuffer::SetDefaultAttributes();
}

// Objects that outlive the context now hold an older id, so their destructors make no GL calls.
void GlStateCache::End() { ++contextId; }

int GlStateCache::ContextId() { return contextId; }

void GlStateCache::Use(const PassState& pass) {
    if (cached.passKnown && cached.pass == pass) return;
    cached.passKnown = true;
    cached.pass = pass;
    Switch(GL_BLEND, pass.blend != Blend::None);
    switch (pass.blend) {  // premultiplied alpha
        case Blend::None:
            break;
        case Blend::Alpha:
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
    // Clockwise triangles are front faces unless the winding is flipped. The flip is not part of
    // PassState, so SetWindingFlipped has to invalidate the cached pass.
    glFrontFace(cached.windingFlipped ? GL_CCW : GL_CW);
    Switch(GL_DEPTH_TEST, pass.depth != Depth::None);
    // GL_GREATER passes where the stored depth is nearer than the fragment. GL_LEQUAL lets a later
    // pass draw again at the same depth.
    glDepthFunc(pass.depth == Depth::Occluded ? GL_GREATER : GL_LEQUAL);
    glDepthMask(pass.depth == Depth::Write);
    const bool occluded = pass.depth == Depth::Occluded;
    Switch(GL_STENCIL_TEST, occluded || pass.stencil != 0);
    // An occluded pass with stencil 0 draws only where the buffer holds 0. Other passes ignore the
    // stored value, and GL_REPLACE writes theirs where the depth test passes.
    glStencilFunc(occluded ? GL_EQUAL : GL_ALWAYS, pass.stencil, 0xff);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    Switch(GL_POLYGON_OFFSET_FILL, pass.depthOffset != 0);
    glPolygonOffset(pass.depthOffset, pass.depthOffset);
}

void GlStateCache::UseProgram(unsigned program) {
    if (cached.program != program) glUseProgram(program);
    cached.program = program;
}

void GlStateCache::BindVertexArray(unsigned vertexArray) {
    if (cached.vertices != vertexArray) glBindVertexArray(vertexArray);
    cached.vertices = vertexArray;
}

void GlStateCache::BindTexture(int unit, unsigned texture) {
    // The unit is activated even when the texture is already bound: an upload goes to the active unit.
    if (cached.unit != unit) glActiveTexture(GL_TEXTURE0 + unit);
    cached.unit = unit;
    // `unit` indexes a fixed array and must be from 0 to 15. The unit has to be active before the
    // bind below, which affects the active unit.
    if (cached.textures[unit] == texture) return;
    glBindTexture(GL_TEXTURE_2D, texture);
    cached.textures[unit] = texture;
}

void GlStateCache::CountDraw(long triangles) {
    ++counts.calls;
    counts.triangles += triangles;
}

double ThreadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// Nested timers on one thread add their shared time twice.
DriverTimer::~DriverTimer() { counts.driverSeconds += ThreadSeconds() - _start; }

GlObject::GlObject(Kind kind) : _kind(kind), _context(contextId) {
    // Checked before the first GL call, because generating a name needs a current context.
    if (!Window::Current()) throw std::logic_error("a GL object was created before the window");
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

// The source is left with name 0, which its destructor ignores, so the name has one owner.
GlObject::GlObject(GlObject&& other) noexcept
    : _kind(other._kind), _name(std::exchange(other._name, 0)), _context(other._context) {}

// The old object moves into `other` and is deleted when that is destroyed, not here.
GlObject& GlObject::operator=(GlObject&& other) noexcept {
    std::swap(_kind, other._kind);
    std::swap(_name, other._name);
    std::swap(_context, other._context);
    return *this;
}

GlObject::~GlObject() {
    if (!_name || _context != contextId) return;
    switch (_kind) {  // GL may reuse the name, so drop it from the cache
        case Kind::None:
            break;
        case Kind::Texture:
            for (unsigned& bound : cached.textures) {
                if (bound == _name) bound = 0;
            }
            glDeleteTextures(1, &_name);
            break;
        case Kind::Buffer:
            glDeleteBuffers(1, &_name);
            break;
        case Kind::VertexArray:
            if (cached.vertices == _name) cached.vertices = 0;
            glDeleteVertexArrays(1, &_name);
            break;
        case Kind::Framebuffer:
            glDeleteFramebuffers(1, &_name);
            break;
        case Kind::Renderbuffer:
            glDeleteRenderbuffers(1, &_name);
            break;
        case Kind::Program:
            // GL defers deleting a program that is in use, so it is released first.
            if (cached.program == _name) GlStateCache::UseProgram(0);
            glDeleteProgram(_name);
            break;
    }
}

void SetWindingFlipped(bool swapped) {
    if (cached.windingFlipped == swapped) return;
    cached.windingFlipped = swapped;
    // The new winding reaches GL with the next Use, which can no longer return early.
    cached.passKnown = false;
}

bool IsWindingFlipped() { return cached.windingFlipped; }

DrawStats TakeDrawStats() { return std::exchange(counts, {}); }

}  // namespace platform
