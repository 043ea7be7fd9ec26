/*
 * Draws a grid of boxes offscreen and prints what a frame costs in time, draw calls and
 * allocations. The replaced operators new share one counter, which runs while runBench has
 * switched it on around a measured frame. runBench first sets up the engine's parts, lets
 * makeBoxes and makeCamera fill the scene, and then passes one frame function through the warm-up,
 * the measured frames and the whole-frame timing.
 */
#include "app/bench.h"

#include <atomic>
#include <cstdlib>
#include <new>

#include "app/frame_meter.h"
#include "tessel/base/clock.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/renderer.h"
#include "tessel/scene/scene.h"

// ---- Allocations ----
// These replace the program's own operators, as the standard allows; all other forms of new and delete end
// here. They only count while a benchmark measures. Sanitizers bring operators of their own, so there nothing
// is counted.

namespace {

std::atomic<bool> counting = false;
std::atomic<long> allocations = 0;

[[maybe_unused]] void* allocate(std::size_t size, std::size_t alignment) {
    // Both variables are global, so what other threads allocate during a measured frame counts
    // too. Relaxed order is enough, as no other data depends on the counter.
    if (counting.load(std::memory_order_relaxed)) allocations.fetch_add(1, std::memory_order_relaxed);
    // Rounds up to a multiple of the alignment for aligned_alloc, and turns zero bytes into one.
    // With an alignment of 16, a size of 0 takes 16 bytes and a size of 20 takes 32.
    const std::size_t whole = (std::max<std::size_t>(size, 1) + alignment - 1) / alignment * alignment;
    // A new-handler may free some memory, so each return from it leads to another try. Without a
    // handler the failure becomes bad_alloc.
    while (true) {
        if (void* memory = std::aligned_alloc(alignment, whole)) return memory;
        const std::new_handler handler = std::get_new_handler();
        if (!handler) throw std::bad_alloc();
        handler();
    }
}

}  // namespace

#if !__has_feature(address_sanitizer)
void* operator new(std::size_t size) {
    return allocate(size, alignof(std::max_align_t));
}
void* operator new(std::size_t size, std::align_val_t alignment) {
    return allocate(size, static_cast<std::size_t>(alignment));
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::align_val_t) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t, std::align_val_t) noexcept {
    std::free(memory);
}
#endif

namespace {

using namespace tessel;

// ---- The scene ----

constexpr int sizes = 40;
constexpr float distance = 1.5f;

// The boxes of a square grid around the origin. Gives every tenth, to be turned.
std::vector<Object*> makeBoxes(int count) {
    std::vector<std::shared_ptr<Mesh>> meshes;
    std::vector<std::shared_ptr<Material>> materials;
    const CommonProperties& common = CommonProperties::get();
    for (int i = 0; i < sizes; i++) {
        // Runs from 0 to 0.975, so the shapes differ gradually: box 0 is 0.4 by 0.5 by 1, box 20
        // is 0.7 by 1 by 0.7.
        const float share = static_cast<float>(i) / sizes;
        meshes.push_back(boxMesh(Vec3(0.4f + 0.6f * share, 0.5f + share, 1 - 0.6f * share)));
        auto& material = materials.emplace_back(
            std::make_shared<Material>(Shaders::instance().fallback(), fmt::format("color {}", i)));
        material->set(common.tint, Color{0.2f + 0.5f * share, 0.5f - 0.3f * share, 0.3f});
        material->set(common.tintActive, 1.0f);
        material->set(common.depthWrite, 1.0f);
    }

    std::vector<Object*> turning;
    // The smallest square that holds them: 1000 boxes give a side of 32, and box 33 stands in
    // column 1 of row 1. With a count of 0 the loop, which divides by it, doesn't run.
    const int side = std::ceil(std::sqrt(count));
    for (int i = 0; i < count; i++) {
        Object& box = Object::make("box");
        box.transform().setPosition(Vec3(i % side - side * 0.5f, 0, i / side - side * 0.5f) * distance);
        box.add<MeshRenderer>(meshes[i % sizes], MaterialList{materials[i % sizes]});
        if (i % 10 == 0) turning.push_back(&box);
    }
    return turning;
}

// Looks down at the grid from so far away that all of it is in the picture.
const Camera& makeCamera(int boxes) {
    // Height and distance grow with the grid: 1000 boxes make it about 47 wide, and the camera
    // goes 71 up and 71 back.
    const float size = std::sqrt(static_cast<float>(boxes)) * distance;
    Object& eye = Object::make("camera");
    eye.transform().setPosition(Vec3(0, size * 1.5f, -size * 1.5f));
    eye.transform().lookAt(Vec3(0, 0, -size * 0.1f));
    Camera& camera = eye.add<Camera>();
    camera.setFieldOfView(30);
    return camera;
}

}  // namespace

int runBench(int boxes) {
    Clock clock;
    Scene scene;
    Screen screen({.title = "benchmark", .offscreen = true, .drawsItsBest = false});
    Shaders shaders;
    World world;
    const std::vector<Object*> turning = makeBoxes(boxes);
    const Camera& camera = makeCamera(boxes);

    const auto frame = [&] {
        clock.startFrame(1.0 / 60);
        for (Object* box : turning)
            box->transform().setRotation(box->transform().rotation() + Vec3(0, 1, 0));
        startPicture(screen.size(), colorFrom(0x203040));
        world.draw(camera.view());
    };
    constexpr int warmUp = 30, measured = 200;
    for (int i = 0; i < warmUp; i++)
        frame();
    allocations = 0;
    const wrenholt::FrameTimes times = wrenholt::measureFrames(measured, [&](int) {
        // Switched inside the function, so that the list of times that measureFrames fills isn't
        // counted.
        counting = true;
        frame();
        counting = false;
    });

    fmt::print("{} boxes, {} of them in sight\n", boxes, world.count().pieces);
    fmt::print("outside OpenGL    {:.2f} ms, the slowest frame {:.2f} ms\n", times.usual, times.slowest);
    fmt::print("the whole frame   {:.2f} ms\n", wrenholt::measureWholeFrame([&](int) { frame(); }));
    fmt::print("draw calls        {}\n", world.count().calls);
    // The frames of measureWholeFrame ran with counting off, so the sum belongs to the 200
    // measured ones: 500 allocations print as 2.50.
    fmt::print("allocations       {:.2f} a frame\n", static_cast<double>(allocations) / measured);
    return 0;
}
