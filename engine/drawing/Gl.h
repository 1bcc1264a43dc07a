#pragma once
// For the drawing code only: short ways to use the graphics device.
#include <epoxy/gl.h>

#include <initializer_list>
#include <vector>

#include "engine/maths/Maths.h"

namespace Engine::Gl {

/// A shader program. What does not compile is logged with its name and draws nothing.
class Program {
public:
    Program(const char* name, const char* vertex, const char* fragment);
    void Use() const { glUseProgram(_handle); }
    /// -1, which setting ignores, when the program has no use for that value.
    int At(const char* uniform) const { return glGetUniformLocation(_handle, uniform); }

private:
    unsigned _handle = 0;
};

/// One part of a vertex: how many numbers of which type, and where.
struct Attribute {
    int count;
    GLenum type;
    std::size_t offset;
};
/// Describes the bound buffer's vertices to the bound vertex array. Bytes arrive as 0 to 1.
void DescribeVertices(std::size_t stride, std::initializer_list<Attribute> attributes);

/// Vertices that are sent anew for each picture.
class Stream {
public:
    Stream() = default;
    Stream(const Stream&) = delete;
    ~Stream();
    template <class V>
    void Make(std::initializer_list<Attribute> attributes) {
        Begin();
        DescribeVertices(sizeof(V), attributes);
    }
    /// Sends them and makes them what is drawn.
    template <class V>
    void Fill(const std::vector<V>& vertices, const std::vector<std::uint32_t>& triangles) {
        Send(vertices.data(), vertices.size() * sizeof(V), triangles);
    }
    void Use() const { glBindVertexArray(_array); }

private:
    void Begin();
    void Send(const void* vertices, std::size_t bytes, const std::vector<std::uint32_t>& triangles);
    unsigned _array = 0, _data = 0, _order = 0;
};

/// Remembers what was being drawn on and returns to it.
class ReturnToTarget {
public:
    ReturnToTarget();
    ~ReturnToTarget();

private:
    int _target = 0, _area[4];
};

/// Pixels to draw on: a texture, with depth when it is asked for.
class Surface {
public:
    Surface() = default;
    ~Surface();
    Surface(const Surface&) = delete;
    void Make(Int2 size, unsigned colourTexture);
    /// With the stencil that masks need.
    void AddDepth();
    /// Draws on another texture of this size instead, with the same depth.
    void SetColours(unsigned texture);
    void Free();
    /// Directs drawing here.
    void Use() const;
    unsigned Handle() const { return _target; }
    unsigned Colours() const { return _colours; }
    Int2 Size() const { return _size; }

private:
    unsigned _target = 0, _depth = 0, _colours = 0;
    Int2 _size{0};
};

/// A new texture of that size, without content, with smooth edges.
unsigned MakeTexture(Int2 size, GLenum format, GLenum layout, GLenum type);

}
