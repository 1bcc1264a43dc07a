/*
 * Paints the particles of the object's particle system as part of the interface, in the element's
 * own plane.
 */
#include "engine/ui/FlatParticles.h"

#include "engine/drawing/Painter.h"
#include "engine/object/Search.h"

namespace Engine {

REGISTER_TYPE(FlatParticles)

void FlatParticles::OnCreated() {
    Graphic::OnCreated();
    takesPointers = false;
    // Paint relies on a ParticleSystem on the same object just as this does; neither checks for
    // one.
    auto particles = Object().Find<ParticleSystem>();
    particles->follows = true;
    particles->isFlat = true;
}

void FlatParticles::Paint(Painter& painter) {
    auto particles = Object().Find<ParticleSystem>();
    // Two triangles that share the diagonal from corner 0 to corner 2, so the corners below must
    // go round the face in turn.
    constexpr std::uint32_t order[] = {0, 1, 2, 0, 2, 3};
    for (auto& particle : particles->Particles()) {
        auto face = particles->FaceOf(particle, {1, 0, 0}, {0, 1, 0});
        Rect part = face.sprite->Coordinates();
        PaintVertex corners[] = {{Vec2(face.corners[0]), {part.x, part.y}, face.colour},
                                 {Vec2(face.corners[1]), {part.Right(), part.y}, face.colour},
                                 {Vec2(face.corners[2]), {part.Right(), part.Top()}, face.colour},
                                 {Vec2(face.corners[3]), {part.x, part.Top()}, face.colour}};
        painter.Triangles(face.sprite->texture, corners, order);
    }
}

}
