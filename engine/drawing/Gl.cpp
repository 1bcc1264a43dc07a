/*
 * Thin owners and helpers for OpenGL ES 3 objects: shader programs, streamed vertices, surfaces to
 * draw on and textures. They all work on the context that is current, and many leave their object
 * bound. A `Stream` needs `Begin` before `Send`, and a `Surface` needs `Make` before anything
 * else; a `ReturnToTarget` made beforehand puts the earlier target and viewport back when it goes
 * out of scope.
 */
#include "engine/drawing/Gl.h"

#include "engine/log/Log.h"

namespace Engine::Gl {

namespace {

unsigned Compile(GLenum kind, const char* name, const char* code) {
    // The version has to come first in a shader, so the code handed in must not bring its own.
    const char* parts[] = {
        "#version 300 es\nprecision highp float;\nprecision highp int;\n"
        "precision highp sampler2DShadow;\n",
        code};
    unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    int done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (!done) {
        char text[2000] = "";
        glGetShaderInfoLog(shader, sizeof text, nullptr, text);
        Log::Fault("The shader " + std::string(name) + " does not compile: " + text);
    }
    return shader;
}

}

Program::Program(const char* name, const char* vertex, const char* fragment) {
    unsigned program = glCreateProgram();
    unsigned parts[] = {Compile(GL_VERTEX_SHADER, name, vertex), Compile(GL_FRAGMENT_SHADER, name, fragment)};
    for (unsigned part : parts) glAttachShader(program, part);
    glLinkProgram(program);
    // Only marks them: they live on as long as the program they are attached to.
    for (unsigned part : parts) glDeleteShader(part);
    int done = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &done);
    if (done) {
        _handle = program;
        return;
    }
    char text[2000] = "";
    glGetProgramInfoLog(program, sizeof text, nullptr, text);
    // `_handle` is not set on this path.
    Log::Fault("The shader " + std::string(name) + " cannot be used: " + text);
    glDeleteProgram(program);
}

void DescribeVertices(std::size_t stride, std::initializer_list<Attribute> attributes) {
    // Attributes get their places by their order in the list, which the shader's locations must
    // match.
    unsigned index = 0;
    for (auto& part : attributes) {
        glEnableVertexAttribArray(index);
        // Whatever is not a float is normalised: an unsigned byte of 255 arrives as 1.
        glVertexAttribPointer(index++, part.count, part.type, part.type != GL_FLOAT, int(stride),
                              reinterpret_cast<const void*>(part.offset));
    }
}

void Stream::Begin() {
    glGenVertexArrays(1, &_array);
    glGenBuffers(1, &_data);
    glGenBuffers(1, &_order);
    // Bound first, since the vertex array remembers the index buffer bound after it. That is why
    // `Send` need not bind `_order`. All stay bound, ready for `DescribeVertices`.
    glBindVertexArray(_array);
    glBindBuffer(GL_ARRAY_BUFFER, _data);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _order);
}

void Stream::Send(const void* vertices, std::size_t bytes, const std::vector<std::uint32_t>& triangles) {
    glBindVertexArray(_array);
    glBindBuffer(GL_ARRAY_BUFFER, _data);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(bytes), vertices, GL_STREAM_DRAW);
    // Four bytes for each index, so drawing has to read them as unsigned ints.
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * 4), triangles.data(), GL_STREAM_DRAW);
}

Stream::~Stream() {
    glDeleteVertexArrays(1, &_array);
    glDeleteBuffers(1, &_data);
    glDeleteBuffers(1, &_order);
}

ReturnToTarget::ReturnToTarget() {
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &_target);
    glGetIntegerv(GL_VIEWPORT, _area);
}

ReturnToTarget::~ReturnToTarget() {
    glBindFramebuffer(GL_FRAMEBUFFER, unsigned(_target));
    glViewport(_area[0], _area[1], _area[2], _area[3]);
}

Surface::~Surface() { Free(); }

void Surface::Make(Int2 size, unsigned colourTexture) {
    // Lets a surface be made again with another size. Its depth goes too, and `AddDepth` must be
    // called anew.
    Free();
    _size = size;
    _colours = colourTexture;
    glGenFramebuffers(1, &_target);
    SetColours(colourTexture);
}

void Surface::SetColours(unsigned texture) {
    glBindFramebuffer(GL_FRAMEBUFFER, _target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
}

void Surface::AddDepth() {
    if (_depth) return;
    glBindFramebuffer(GL_FRAMEBUFFER, _target);
    glGenRenderbuffers(1, &_depth);
    glBindRenderbuffer(GL_RENDERBUFFER, _depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, _size.x, _size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _depth);
}

void Surface::Free() {
    if (_target) glDeleteFramebuffers(1, &_target);
    if (_depth) glDeleteRenderbuffers(1, &_depth);
    // Zeros keep a second call, such as the destructor's, from deleting them twice. The colour
    // texture is not deleted here; it stays with whoever made it.
    _target = _depth = 0;
}

void Surface::Use() const {
    glBindFramebuffer(GL_FRAMEBUFFER, _target);
    glViewport(0, 0, _size.x, _size.y);
}

unsigned MakeTexture(Int2 size, GLenum format, GLenum layout, GLenum type) {
    unsigned texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    // Reserves the space without filling it, so draw or clear before reading.
    glTexImage2D(GL_TEXTURE_2D, 0, int(format), size.x, size.y, 0, layout, type, nullptr);
    // There are no smaller levels, and with GL's default filter, which wants them, the texture
    // would be incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
}

}
