// What cameras draw, checked by its pixels.
#include "engine/ui/Picture.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Light.h"
#include "engine/draw/ModelOutline.h"
#include "engine/draw/Polyline.h"
#include "engine/draw/Quality.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/draw/Volume.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "tests/draw/Shapes.h"
#include "tests/gfx/Drawing.h"

using namespace engine;

namespace {

const Colour Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

// Tests build a scene from glowing or lit squares, call Show and then read single pixels through
// Bright and Main. Both turn a place of the world into a pixel by fixed numbers, which fit the
// camera set up here: in the middle, looking along z, with a size of 4 on a picture of 100 by 80.
// A test that moves the camera, or changes its projection or size, has to keep that in mind for
// the places it reads.
class PictureTest : public Drawing {
protected:
    PictureTest() {
        Quality::Now().SetLevel(0); // quick, and colours are those of the materials
        Quality::Now().scale = 1;
        camera->ThisNode().SetPosition({0, 0, -10});
        camera->projection = Projection::Orthographic;
        camera->size = 4; // so a unit is 10 pixels
        camera->clear = CameraClear::Colour;
        camera->colour = Colour::Black;
        // With no light from the surroundings, a surface that neither glows nor is lit comes out
        // black. The checks for darkness below rest on this.
        Environment::Now().above = Environment::Now().aside = Environment::Now().below =
            Colour::Black;
    }

    // A change to the scene is on the screen after the next Show and not before, so tests call it
    // between a change and the reading of pixels.
    static void Show() {
        Clear();
        Run(0.02);
    }
    // At a place of the world: how bright, from 0 to 255, and which colour is the strongest.
    static int Bright(float x, float y) {
        // The middle of the world is pixel (50, 40) and a unit is 10 pixels, so (1.5, 2) is read
        // at (65, 60). Places beyond 5 to the side or 4 up and down lie outside the picture.
        auto pixel = Graphics::Screen()->Read(int(50 + x * 10), int(40 + y * 10), 1, 1);
        // The mean of three channels: a pure red, green or blue at its full strength gives 85 and
        // not 255.
        return (pixel[0] + pixel[1] + pixel[2]) / 3;
    }
    static char Main(float x, float y) {
        auto pixel = Graphics::Screen()->Read(int(50 + x * 10), int(40 + y * 10), 1, 1);
        int most = std::max({pixel[0], pixel[1], pixel[2]});
        // Below 60 the strongest channel counts as nothing, '-'. Equal channels are decided in the
        // order red, green, blue, so white and grey come out as 'r'.
        return most < 60 ? '-' : most == pixel[0] ? 'r' : most == pixel[1] ? 'g' : 'b';
    }

    // The members are made before the body of the constructor runs, which is why it can already
    // set the camera up.
    Ref<Camera> camera = Create<Node>("Camera")->Add<Camera>();
    // Shared by the things a test places, so a change to this mesh shows in each of them. Tests
    // that need another shape make their own with Square() or Copy().
    Ref<Mesh> square = Square();
};

} // namespace

TEST_F(PictureTest, NearThingsCoverFarOnesAndLightComesThroughGlass) {
    // The camera stands at z = -10 and looks along z, so a smaller z is nearer: the green strip at
    // 1 lies over the red square at 2.
    Place(square, Glowing(Red), {0, 0, 2}, {2, 2, 1});
    Place(square, Glowing(Green), {-2, 0, 1}, {4, 1, 1});
    auto glass = Glowing(Blue);
    // The alpha of 0.4 is the weight of the glass in the blending set up below, and 0.6 is left
    // for what lies behind. So the red stays stronger than the blue where both meet, and the blue
    // wins where only black is behind, at a height of 1.8.
    glass->SetColour("_BaseColor", {0, 0, 0, 0.4f});
    glass->SetInt("_SrcBlend", int(BlendFactor::SourceAlpha));
    glass->SetInt("_DstBlend", int(BlendFactor::OneMinusSourceAlpha));
    glass->SetInt("_ZWrite", 0);
    Place(square, glass, {0.7f, 0, 0}, {0.4f, 4, 1});
    auto turnedAway = Place(square, Glowing(Green), {3, 0, 0});
    turnedAway->SetLocalAngles({0, 180, 0});
    // A negative scale reverses the order in which the corners run round on the screen. Unless
    // drawing allows for that, the front would be taken for the back and left out, as with the
    // square turned away above.
    Place(square, Glowing(Green), {-3, 3, 0}, {-1, 1, 1});
    Show();
    EXPECT_EQ(Main(-0.8f, 0), 'g');
    EXPECT_EQ(Main(0, 0.8f), 'r');
    EXPECT_EQ(Main(0.7f, 0), 'r') << "through the glass";
    EXPECT_GT(Graphics::Screen()->Read(57, 40, 1, 1)[2], 60) << "which is blue";
    EXPECT_EQ(Main(0.7f, 1.8f), 'b');
    EXPECT_EQ(Main(3, 0), '-') << "from behind";
    EXPECT_EQ(Main(-3, 3), 'g') << "mirrored, and still seen from the front";
}

// Three squares have three separate copies of one material. As long as the copies look the same
// they are expected in a single call, and a change to the middle one must split it off without
// disturbing its neighbours.
TEST_F(PictureTest, CopiesOfAMaterialAreDrawnAtOnceUntilOneLooksDifferent) {
    struct Case {
        const char* what;
        std::function<void(Material&)> change;
        char becomes;
    };
    const Case cases[] = {
        {"colour", [](Material& one) { one.SetColour("_EmissionColor", Green); }, 'g'},
        {"picture",
         [](Material& one) {
             const std::uint8_t black[] = {0, 0, 0, 255};
             one.SetTexture("_EmissionMap",
                            Create<Texture>(TextureInfo{.width = 1, .height = 1}, black));
         },
         '-'},
        {"keyword", [](Material& one) { one.SetKeyword("_EMISSION", false); }, '-'},
        {"side", [](Material& one) { one.SetInt("_Cull", 1); }, '-'},
    };
    auto calls = [] {
        // The frame begins right before the picture is drawn, so that the calls counted are those
        // of this one picture.
        Graphics::BeginFrame();
        Show();
        return Graphics::FrameCounts().calls;
    };
    // Measured while the scene is empty. What the camera needs for itself is thereby left out of
    // the comparisons below.
    const int none = calls();
    auto red = Glowing(Red);
    std::vector<Ref<MeshRenderer>> alike;
    for (float x : {-2.0f, 0.0f, 2.0f})
        alike.push_back(Place(square, red, {x, 0, 0})->Get<MeshRenderer>());
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        // New copies for each case take back what the case before has changed. The material they
        // are copied from is never touched.
        for (const auto& one : alike)
            one->SetMaterials({red->Copy()});
        EXPECT_EQ(calls(), none + 1);
        c.change(*alike[1]->GetMaterial());
        // One call for the two outer squares and one for the middle. That holds even where the
        // change leaves nothing of the middle one to be seen.
        EXPECT_EQ(calls(), none + 2);
        EXPECT_EQ(std::string({Main(-2, 0), Main(0, 0), Main(2, 0)}),
                  std::string({'r', c.becomes, 'r'}));
    }
}

// Each case lets a square stand still for a second, changes one thing about it and expects the
// very next picture to show the change. Anything that drawing keeps about things at rest must
// therefore notice every kind of change listed here.
TEST_F(PictureTest, WhatStoodStillForLongIsShownAsItBecomes) {
    auto red = Glowing(Red);
    Place(square, red, {0, 3, 0}); // another one of the same kind, which stays
    struct Case {
        const char* what;
        std::function<void(Node&)> change;
        // Cases that leave these out expect the square to be gone from both places.
        char here = '-', there = '-'; // the colours where it stood and 2 to the right of that
    };
    const Case cases[] = {
        {"it moves", [](Node& node) { node.SetPosition({2, 0, 0}); }, '-', 'r'},
        {"what it stands on moves", [](Node& node) { node.Parent()->SetPosition({2, 0, 0}); }, '-',
         'r'},
        {"it stands on something else",
         [](Node& node) {
             // The square keeps its local place, which is zero, and so lands where its new parent
             // stands, at 2.
             auto other = Create<Node>();
             other->SetPosition({2, 0, 0});
             node.SetParent(other, Keep::LocalPlace);
         },
         '-', 'r'},
        {"another layer",
         [this](Node& node) {
             // The camera keeps these layers for the cases that follow. They aren't disturbed, as
             // their things aren't on the UI layer.
             camera->layers = ~Layers::Mask({"UI"});
             node.SetLayer(Layers::UI);
         }},
        {"another material",
         [](Node& node) { node.Get<MeshRenderer>()->SetMaterial(Glowing(Green)); }, 'g'},
        {"one of its own",
         [](Node& node) {
             // Only this renderer may turn blue. The square at (0, 3) was given the same red
             // material and is checked to be still red.
             node.Get<MeshRenderer>()->OwnMaterial()->SetColour("_EmissionColor", Blue);
         },
         'b'},
        {"another mesh",
         [](Node& node) {
             auto wide = Square();
             // From -2 to 2.5, so that it covers both places that are read. There are still four
             // points, which the triangles of the square go on using.
             wide->SetPoints({{-2, -1}, {-2, 1}, {2.5f, 1}, {2.5f, -1}});
             node.Get<MeshRenderer>()->SetMesh(wide);
         },
         'r', 'r'},
        {"a script gives it another material",
         [](Node& node) {
             // The field is written by its name and not through SetMaterial, and the change has to
             // be seen all the same.
             SetField(*node.Get<MeshRenderer>(), "materials",
                      Any(std::vector<Ref<Material>>{Glowing(Green)}));
         },
         'g'},
        {"no mesh", [](Node& node) { node.Get<MeshRenderer>()->SetMesh(nullptr); }},
        {"fading", [](Node& node) { node.Get<MeshRenderer>()->SetShown(0); }},
        {"hidden", [](Node& node) { node.Get<MeshRenderer>()->SetHidden(true); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        auto floor = Create<Node>();
        auto thing = Place(square, red, {});
        thing->SetParent(floor);
        // Long enough for the square to count as standing still. Without this wait the cases would
        // only test things that are new.
        Run(1);
        c.change(*thing);
        Show();
        EXPECT_EQ(Main(0, 0), c.here);
        EXPECT_EQ(Main(2, 0), c.there);
        EXPECT_EQ(Main(0, 3), 'r') << "the other one";
        // Destroyed by itself and not along with the floor, because in one of the cases it has
        // moved to another parent.
        DestroyNow(thing);
        DestroyNow(floor);
    }
    Place(square, red, {});
    Run(1);
    // Here no renderer is touched, only the points of the mesh they share. The square at the
    // middle of the world now appears around x = 2.
    square->SetPoints({{1.5f, -0.5f}, {1.5f, 0.5f}, {2.5f, 0.5f}, {2.5f, -0.5f}});
    Show();
    EXPECT_EQ(Main(2, 0), 'r') << "the mesh itself has changed";
    // Renderers still refer to the mesh when it goes. Nothing may be drawn from it any more, and
    // drawing must get by without it.
    DestroyNow(square);
    Show();
    EXPECT_EQ(Main(2, 0), '-') << "and is gone";
}

// The red square is much nearer than the green icon, so the icon can be seen in the middle only if
// the overlay is drawn after the first camera without regard to its depth.
TEST_F(PictureTest, OverlayCamerasDrawInTheirOrderOverTheFirst) {
    Place(square, Glowing(Red), {0, 0, -2}, {4, 4, 1});
    auto icon = Place(square, Glowing(Green), {0, 0, 5}, {2, 2, 1});
    icon->SetLayer(Layers::UI);
    camera->layers = ~Layers::Mask({"UI"});
    auto overlay = Create<Node>("Overlay")->Add<Camera>();
    overlay->ThisNode().SetPosition({0, 0, -10});
    overlay->projection = Projection::Orthographic;
    overlay->size = 4;
    overlay->kind = CameraKind::Overlay;
    overlay->layers = Layers::Mask({"UI"});
    Show();
    EXPECT_EQ(Main(0, 0), 'r') << "nobody asked for the overlay";
    // Being of the overlay kind isn't enough: such a camera draws when another one has it in its
    // stack.
    camera->stack = {overlay};
    Show();
    EXPECT_EQ(Main(0, 0), 'g') << "whatever stands in front in the world";
    EXPECT_EQ(Main(1.5f, 0), 'r');

    // As large as the screen, so the middle is again at (50, 40). The overlay has to follow the
    // first camera into its target, or the photo would be red there.
    auto photo = Create<RenderTexture>(100, 80);
    camera->target = photo;
    camera->Render();
    EXPECT_GT(photo->Read(50, 40, 1, 1)[1], 200);
    EXPECT_LT(photo->Read(50, 40, 1, 1)[0], 60);
}

TEST_F(PictureTest, WhomTheCameraWatchesIsSeenThroughThings) {
    camera->projection = Projection::Perspective;
    // At a distance of 10 half the height of the view is 10 * tan(21.8°), which is about 4, as
    // with the orthographic camera. Bright and Main therefore still fit for things at z = 0,
    // though not for nearer ones.
    camera->fieldOfView = 43.6f; // as large as before where the person stands
    Place(square, Glowing(Red), {0, 0, 0}, {2, 2, 1});
    // Halfway to the camera the view is just 2 high to each side of the middle, so a square of 7
    // fills the whole picture.
    auto tree = Place(square, Glowing(Green), {0, 0, -5}, {7, 7, 1});
    Show();
    EXPECT_EQ(Main(0, 0), 'g');
    // The watched place is the middle of the world, where the red square stands. The tree has to
    // open around it but not at 2.5 to the side.
    camera->watched = Vector3();
    Show();
    EXPECT_EQ(Main(0, 0), 'r');
    EXPECT_EQ(Main(2.5f, 0), 'g') << "the rest of it stays";
    // Only 0.3 before the watched place. Something this close isn't in the way and must stay
    // whole.
    tree->SetPosition({0, 0, -0.3f});
    Show();
    EXPECT_EQ(Main(0, 0), 'g') << "what one stands at";
    tree->SetPosition({0, 0, -5});
    tree->Get<MeshRenderer>()->SetGivesWay(false);
    Show();
    EXPECT_EQ(Main(0, 0), 'g') << "a wall";
    // What doesn't give way can still be hidden by how much of it is shown.
    tree->Get<MeshRenderer>()->SetShown(0);
    Show();
    EXPECT_EQ(Main(0, 0), 'r');
}

TEST_F(PictureTest, PassesAreSwitchedByName) {
    Place(square, Glowing(Red), {-1, 0, 0});
    Place(square, Glowing(Red), {1, 0, 0})->SetLayer(Layers::UI);
    auto passes = Create<DrawPasses>();
    // This pass draws what is on the UI layer once more with the green material. The left square
    // isn't on that layer and stays red.
    passes->passes = {{"marks", true, Glowing(Green), Layers::Mask({"UI"})}};
    camera->passes = passes;
    Show();
    EXPECT_EQ(Main(-1, 0), 'r');
    EXPECT_EQ(Main(1, 0), 'g');
    passes->passes[0].active = false;
    Show();
    EXPECT_EQ(Main(1, 0), 'r');

    auto later = Create<Node>("Later")->Add<Camera>(); // over the first one's picture
    later->ThisNode().SetPosition({0, 0, -10});
    later->projection = Projection::Orthographic;
    // Twice the size of the first camera, so a unit is 5 pixels. The right square reaches from 0.5
    // to 1.5 for the first camera, and for this one it covers what Main calls 0.25 to 0.75. So 1.3
    // shows the picture of the first and 0.6 that of the second.
    later->size = 8;
    later->depth = 1;
    // Clearing the depth alone keeps the colours that the first camera has drawn.
    later->clear = CameraClear::Depth;
    later->passes = passes;
    passes->passes[0].active = true;
    // Without its passes the first camera draws the right square red, so any green must come from
    // the second.
    camera->passes = {};
    Show();
    EXPECT_EQ(Main(1.3f, 0), 'r') << "of the first";
    EXPECT_EQ(Main(0.6f, 0), 'g') << "of the second, where things are half as large";
    // Now it draws before the first camera, which clears with its colour and so leaves nothing of
    // the green.
    later->depth = -1;
    Show();
    EXPECT_EQ(Main(0.6f, 0), 'r') << "which was drawn over";
}

TEST_F(PictureTest, SunsLightTheirLayersAndCastShadows) {
    auto white = Create<Material>("surface");
    white->SetFloat("_Smoothness", 0);
    // The wall on which light and shadows are read. It stands 5 behind the things that cast
    // shadows, which is why a sun at 45 degrees moves those by 5: from x = 2 to x = -3.
    Place(square, white, {0, 0, 5}, {8, 6, 1});
    auto shade = Place(square, white, {2, 0, 0}, {1, 1, 1});
    auto person = Place(square, white, {-3, 0, 0}, {1, 1, 1});
    person->SetLayer(Layers::Number("player"));
    auto sun = Create<Node>("Sun")->Add<Light>(); // shines along z, as the camera looks
    sun->kind = LightKind::Directional;
    sun->ThisNode().SetLocalAngles({0, -45, 0}); // from the right: shadows move 5 to the left
    sun->intensity = 0.6f;
    sun->layers = ~Layers::Mask({"player"});
    Show();
    // The measure for the rest of the sun's checks. No shadow in this test falls on (0, 2): they
    // land around (-3, 0) and (-3, 2).
    int lit = Bright(0, 2);
    EXPECT_GT(lit, 100);
    EXPECT_LT(Bright(-3, 0), 10) << "not the sun's layer";
    EXPECT_NEAR(Bright(-2, 0), lit, 3);

    sun->shadows = LightShadows::Hard;
    // The person covers the very part of the wall on which the shadow falls, so it has to go
    // before the wall can be read there.
    person->SetActive(false);
    Show();
    EXPECT_LT(Bright(-3, 0), lit / 2);
    EXPECT_NEAR(Bright(0, 2), lit, 3);
    shade->SetLayer(Layers::Number("player"));
    Show();
    EXPECT_LT(Bright(-3, 0), lit / 2) << "the sun doesn't light it, but it stands in the way";

    // A material of its own, because the wall uses the same white one.
    shade->Get<MeshRenderer>()->OwnMaterial()->SetPass("ShadowCaster", false);
    Show();
    EXPECT_NEAR(Bright(-3, 0), lit, 3) << "a material may cast none";

    auto halves = Square(); // the one above on the left and the one below on the right
    halves->SetTriangles(0, {0, 1, 2});
    halves->SetTriangles(1, {0, 2, 3});
    auto clear = white->Copy();
    clear->SetPass("ShadowCaster", false);
    shade->Get<MeshRenderer>()->SetMesh(halves);
    // Each half of the mesh has its own material and casts a shadow or not by that alone. A half
    // without any material casts none, like one whose shadow pass is off.
    for (const auto& materials :
         {std::vector{white, white->Copy()}, {white, clear}, {clear, white}, {nullptr, white}}) {
        shade->Get<MeshRenderer>()->SetMaterials(materials);
        Show();
        // The shadow is as large as the square and centred on (-3, 0), so this place lies in its
        // upper left half and the next one in its lower right.
        EXPECT_EQ(Bright(-3.3f, 0.3f) < lit / 2, materials[0] == white);
        EXPECT_EQ(Bright(-2.7f, -0.3f) < lit / 2, materials[1] != clear);
    }
    shade->Get<MeshRenderer>()->SetMesh(square);

    auto covered = Create<Material>("person"); // a material with a hole in it
    // A copy, so that the hole made below is in one of the two materials only. They look alike
    // until then, and the shadows must not be drawn with the mask of the other.
    shade->Get<MeshRenderer>()->SetMaterials({covered->Copy()});
    Place(square, covered, {2, 2, 0});
    Show();
    EXPECT_LT(Bright(-3, 0), lit / 2);
    EXPECT_LT(Bright(-3, 2), lit / 2);
    covered->SetTexture("_ClothMask1", Texture::Clear());
    Show();
    EXPECT_LT(Bright(-3, 0), lit / 2);
    EXPECT_NEAR(Bright(-3, 2), lit, 3) << "each casts its own shadow";

    sun->SetEnabled(false);
    auto lamp = Create<Node>("Lamp")->Add<Light>();
    // The lamp is 1 before the wall and reaches 2. The place read at (2.5, 2) is more than 4 away
    // from it.
    lamp->ThisNode().SetPosition({-1, 0, 4});
    lamp->range = 2;
    Show();
    EXPECT_GT(Bright(-1, 0), 60);
    EXPECT_LT(Bright(2.5f, 2), 10) << "out of reach";

    Quality::Now().lampShadows = 6;
    // In the plane of the square called shade, which the lamp therefore meets edge on and which
    // throws no shadow at the wall.
    lamp->ThisNode().SetPosition({0, 0, 0});
    lamp->range = 20;
    // Seen from the lamp it covers x from 1 to 2 at a distance of 3, which on the wall at 5
    // becomes about 1.7 to 3.3. The camera sees the wall beside it, so 2.5 is both in the shadow
    // and in view.
    Place(square, white, {1.5f, 0, 3});
    for (LightKind kind : {LightKind::Point, LightKind::Spot}) {
        SCOPED_TRACE(EnumName(kind));
        lamp->kind = kind;
        // Matters for the spot: 45 degrees to each side reach 5 from the middle of the wall, so
        // both places read are inside the cone.
        lamp->outerAngle = 90;
        lamp->shadows = LightShadows::None;
        Show();
        int plain = Bright(2.5f, 0);
        EXPECT_GT(plain, 60);
        lamp->shadows = LightShadows::Soft;
        Show();
        EXPECT_LT(Bright(2.5f, 0), plain / 3);
        // The same distance on the other side, where nothing stands between. Shadows must not cost
        // it any light.
        EXPECT_NEAR(Bright(-2.5f, 0), plain, 4);
    }
}

// Stages for photos stand far below the rooms.
TEST_F(PictureTest, WhoIsLookedAtIsNeverDarkNorLitTwice) {
    auto white = Create<Material>("surface");
    white->SetFloat("_Smoothness", 0);
    auto face = Place(square, white, {}, {4, 4, 1});
    auto sun = Create<Node>("Sun")->Add<Light>();
    sun->kind = LightKind::Directional;
    sun->intensity = 0.5f;
    auto bright = [&](float cameraSide, float sunFrom) {
        // A side of 1 puts the camera before the face and -1 behind it, turned round. It stays on
        // the axis, so the middle of the picture is still the middle of the face.
        camera->ThisNode().SetPosition({0, 0, -10 * cameraSide});
        camera->ThisNode().SetLocalAngles({0, cameraSide > 0 ? 0.f : 180.f, 0});
        face->SetLocalAngles({0, cameraSide > 0 ? 0.f : 180.f, 0}); // it looks at the camera
        sun->ThisNode().SetLocalAngles({0, sunFrom, 0});
        Show();
        return Bright(0, 0);
    };
    const int lit = bright(1, 0);
    EXPECT_GT(lit, 100);
    // The sun shines along z as before, but the face now looks along z too and gets it from
    // behind.
    EXPECT_LT(bright(-1, 0), 10);
    auto filling = Create<Node>("Fill")->Add<Light>();
    filling->kind = LightKind::Directional;
    filling->intensity = 0.5f;
    // This light is as strong as the sun and is never turned, yet it has to light the face from
    // either side. Where the sun already does so, the two must not add up: the result stays near
    // that of the sun alone.
    filling->fills = true;
    EXPECT_NEAR(bright(1, 0), lit, 12);
    EXPECT_NEAR(bright(-1, 0), lit, 12) << "from the dark side";
    EXPECT_NEAR(bright(-1, 180), lit, 12);
}

// Two pages with an avatar may lie over each other, for instance.
TEST_F(PictureTest, APlaceWithSurroundingsOfItsOwnHasItsOwnLightToo) {
    auto white = Create<Material>("surface");
    white->SetFloat("_Smoothness", 0);
    Place(square, white, {}, {4, 4, 1});
    // A copy, so the surroundings are equal and only their being the camera's own can make a
    // difference.
    camera->surroundings = std::make_shared<Environment>(Environment::Now());
    // The suns stay in the scene. The second call therefore draws with both, and would come out
    // brighter if the camera took a sun that isn't under its own node.
    auto shine = [](const Ref<Node>& place) {
        auto sun = Create<Node>("Sun", place)->Add<Light>();
        sun->kind = LightKind::Directional;
        sun->intensity = 0.3f;
        Show();
        return Bright(0, 0);
    };
    const int lit = shine(&camera->ThisNode());
    EXPECT_GT(lit, 50);
    EXPECT_EQ(shine(Create<Node>("Another")), lit);
}

// The same scene is photographed at the middle of the world and 900 below it. Camera, sun and
// floor all hang on one node and move together, so the photos should be alike and any difference
// comes from calculating with large coordinates.
TEST_F(PictureTest, FarFromTheMiddleSurfacesHaveNoScratches) {
    auto white = Create<Material>("surface");
    auto world = Create<Node>("World");
    constexpr int Strips = 40; // as thin as parts of models are
    for (int i = 0; i < Strips; ++i) {
        // Each strip is 0.3 deep and lies 0.3 behind the last, so together they form a floor whose
        // seams meet exactly. Seams are where light could slip through a shadow.
        auto strip = Place(square, white, {0, -1, float(i) * 0.3f}, {12, 0.3f, 1});
        strip->SetLocalAngles({90, 0, 0});
        strip->SetParent(world);
    }
    auto sun = Create<Node>("Sun", world)->Add<Light>();
    sun->kind = LightKind::Directional;
    sun->shadows = LightShadows::Soft;
    sun->ThisNode().SetLocalAngles({44, -32, 0});
    camera->ThisNode().SetParent(world);
    camera->ThisNode().SetLocalPosition({0, 0, -4});
    camera->projection = Projection::Perspective;
    constexpr int Width = 500, Height = 400;
    auto photo = Create<RenderTexture>(Width, Height);
    camera->target = photo;
    // The world is moved before time runs, so that the photo is taken with everything in its new
    // place.
    auto take = [&](float height) {
        world->SetPosition({0, height, 0});
        Run(0.02);
        camera->Render();
        return photo->Read(0, 0, Width, Height);
    };
    const auto near = take(0), far = take(-900);
    int scratched = 0;
    // Four bytes make a pixel, and the first of them is enough for a grey scene. Up to 19 of the
    // 200000 pixels may differ by more than 10, for edges that fall a little differently.
    for (std::size_t i = 0; i < near.size(); i += 4)
        scratched += std::abs(int(near[i]) - int(far[i])) > 10;
    EXPECT_LT(scratched, 20);
}

TEST_F(PictureTest, CanvasesStandInTheWorldAndThingsInCanvases) {
    auto makeCanvas = [](CanvasSpace space, Colour colour) {
        auto canvas = Create<Node>("Canvas")->Add<Canvas>();
        canvas->SetSpace(space);
        auto picture = Create<Node>("Picture", &canvas->ThisNode());
        // Its unit depends on the canvas: units of the world on the sign, pixels of the screen on
        // the page.
        picture->AddRectangle().SetSize({2, 2});
        picture->Add<engine::Picture>()->SetTexture(Texture::White());
        picture->Get<engine::Picture>()->SetColour(colour);
        return canvas;
    };
    auto sign = makeCanvas(CanvasSpace::World, Green);
    sign->ThisNode().SetPosition({-2, 0, 0});
    // The sign reaches from -3 to -1, so the red squares meet its left and its right half. Depth
    // must decide between a canvas and things in both directions.
    Place(square, Glowing(Red), {-2.5f, 0, -1}); // before it
    Place(square, Glowing(Red), {-1.5f, 0, 1});  // behind it
    for (int level : {0, 2}) {
        SCOPED_TRACE(level);
        Quality::Now().SetLevel(level);
        Show();
        EXPECT_EQ(Main(-2.5f, 0), 'r');
        EXPECT_EQ(Main(-1.5f, 0), 'g');
        // Full green gives 85 here, so the colour of the picture has to arrive almost unchanged at
        // both levels.
        EXPECT_GT(Bright(-1.5f, 0), 75) << "as bright as on the screen";
    }

    auto page = makeCanvas(CanvasSpace::Camera, Blue);
    auto gift = Place(square, Glowing(Red), {}, {10, 10, 1});
    // With its local place kept, the scale of 10 means 10 pixels on this canvas. The 20 pixels to
    // the right below are what Main calls x = 2.
    gift->SetParent(&page->ThisNode(), Keep::LocalPlace);
    gift->SetLocalPosition({20, 0, 0}); // pixels from the middle of the screen
    Show();
    EXPECT_EQ(Main(2, 0), 'r');
    page->ThisNode().SetActive(false);
    Show();
    EXPECT_EQ(Main(2, 0), '-');
}

TEST_F(PictureTest, LinesLeadThroughPoints) {
    auto node = Create<Node>("Line");
    node->SetPosition({1, 0, 0}); // means nothing for points in the world
    auto line = node->Add<Polyline>();
    line->width = line->endWidth = 1;
    line->colours = {Red, Green};
    // The second point comes twice on purpose: a piece without length has no direction and must
    // not spoil the corner.
    line->SetPoints({{-3, -2, 0}, {-3, 2, 0}, {-3, 2, 0}, {3, 2, 0}});
    Show();
    EXPECT_EQ(Main(-3, -1.5f), 'r');
    EXPECT_EQ(Main(2.5f, 2), 'g');
    EXPECT_EQ(Main(0, 0), '-');
    EXPECT_GT(Bright(-3, 2), 40) << "the corner is whole";
    line->isClosed = true;
    Show();
    // The closing piece runs from (3, 2) back to (-3, -2) and so passes exactly through the
    // middle.
    EXPECT_NE(Main(0, 0), '-');
    line->isClosed = false;
    line->followsNode = true;
    // The points now count from the node at x = 1, so the upright part stands at -2 and not at -3.
    // With a width of 1 it covers -2.5 to -1.5.
    line->SetPoint(0, {-3, 0, 0});
    Show();
    EXPECT_EQ(Main(-2, 0.3f), 'r');
    EXPECT_EQ(Main(-3, 0.3f), '-');
    auto copy = node->Copy();
    // With the original off, whatever is still seen is drawn by the copy, which needs points and
    // colours of its own.
    node->SetActive(false);
    Show();
    EXPECT_EQ(Main(-2, 0.3f), 'r');
    DestroyNow(copy);
    node->SetActive(true);
    // One point makes no line, so nothing may appear where the node stands.
    line->SetPoints({{0, 0, 0}});
    Show();
    EXPECT_EQ(Main(1, 0), '-');
}

TEST_F(PictureTest, SkinFollowsBonesAndFacesChange) {
    auto mesh = Square();
    mesh->SetWeights(
        {{{0}, {1}}, {{1}, {1}}, {{1}, {1}}, {{0}, {1}}}); // its top follows the second
    // A bind pose takes a point from the mesh into the space of its bone. The head rests at a
    // height of 0.5, hence the -0.5, and at rest the square keeps its shape.
    mesh->SetBindPoses({Matrix4(), Matrix4::Place({0, -0.5f, 0}, {}, Vector3::One)});
    mesh->AddBlendShape({"wide", {2, 3}, {{1, 0, 0}, {1, 0, 0}}, {}});
    auto foot = Create<Node>("Foot"), head = Create<Node>("Head", foot);
    head->SetLocalPosition({0, 0.5f, 0});
    auto skin = Create<Node>("Skin")->Add<SkinnedMeshRenderer>();
    skin->SetMesh(mesh);
    skin->SetBones({foot, head});
    skin->SetMaterials({Glowing(Red)});
    Show();
    EXPECT_EQ(Main(0, 0), 'r');
    EXPECT_EQ(Main(0, 1.2f), '-');

    // The lower edge goes with the foot to x = -2. The upper edge follows the head, now at a
    // height of 2 there, so the square is stretched from -0.5 to 2. The node of the skin itself
    // hasn't moved.
    head->SetLocalPosition({0, 2, 0});
    foot->SetPosition({-2, 0, 0});
    Show();
    EXPECT_EQ(Main(-2, 1.5f), 'r');
    EXPECT_EQ(Main(0, 0), '-');
    EXPECT_EQ(Main(-1, 0), '-');

    struct Case {
        const char* what;
        float bound; // to the right of the first one's
        std::vector<Ref<Node>> bones;
        float x; // where it is
    };
    auto tail = Create<Node>("Tail");
    tail->SetPosition({1, 0, 0});
    // The lower edge decides x: the foot at -2 plus what the bind pose adds, so a bound of 3 gives
    // 1. The tail stands at 1. For a missing bone the coat's own node steps in, which is at 3.
    for (const Case& c : {Case{"on the same bones", 0, {foot, head}, -2},
                          {"bound elsewhere", 3, {foot, head}, 1},
                          {"on another bone", 0, {tail, head}, 1},
                          {"without one of them", 0, {nullptr, head}, 3}}) {
        SCOPED_TRACE(c.what);
        auto coat = Create<Node>("Coat")->Add<SkinnedMeshRenderer>();
        coat->ThisNode().SetPosition({3, 0, -1});
        auto shape = mesh->Copy();
        // The -1 in z brings the coat before the skin, so that green wins where they overlap.
        shape->SetBindPoses({Matrix4::Place({c.bound, 0, -1}, {}, Vector3::One),
                             Matrix4::Place({c.bound, -0.5f, -1}, {}, Vector3::One)});
        coat->SetMesh(shape);
        coat->SetBones(c.bones);
        coat->SetMaterials({Glowing(Green)});
        Show();
        // Read just above the lower edge, because in the last two cases the upper one stays with
        // the head and the shape leans over to it.
        EXPECT_EQ(Main(c.x, -0.4f), 'g');
        if (c.x != -2)
            EXPECT_EQ(Main(-2, -0.4f), 'r');
        DestroyNow(&coat->ThisNode());
    }

    // The shape moves the two right points by 1 at its full weight of 100, before the bones take
    // them along. The right edge goes from -1.5 to -0.5 and covers x = -1.
    skin->SetBlendWeight(mesh->FindBlendShape("wide"), 100);
    Show();
    EXPECT_EQ(Main(-1, 0), 'r');
    skin->SetBlendWeight(0, 0);
    Show();
    EXPECT_EQ(Main(-1, 0), '-');
    // The mesh has a single shape, with index 0, so 1 is out of range and has to be refused.
    EXPECT_THROW(skin->SetBlendWeight(1, 5), Error);
}

TEST_F(PictureTest, LightMapsLightTheirPartOfTheScene) {
    const std::uint8_t halves[] = {0, 0, 0, 255, 188, 188, 188, 255}; // left dark, right bright
    // Nearest keeps the two halves apart. A smoothed texture would blend dark into bright between
    // them.
    Environment::Now().lightMaps = {Create<Texture>(
        TextureInfo{.width = 2, .height = 1, .filter = TextureInfo::Filter::Nearest}, halves)};
    auto white = Create<Material>("surface");
    white->SetFloat("_Smoothness", 0);
    for (int i = 0; i < 3; ++i) {
        auto renderer = Place(square, white, {float(i) * 2 - 2, 0, 0})->Get<MeshRenderer>();
        // The list holds one map, so index 7 points past its end. That square must stay dark
        // although its part would be in the bright half.
        renderer->SetLightMapIndex(i < 2 ? 0 : 7);
        // The third number picks the part of the map: 0.1 lies in the dark left half and 0.7 in
        // the bright right one.
        renderer->SetLightMapPlace({0.1f, 0.1f, i == 0 ? 0.1f : 0.7f, 0});
    }
    Show();
    EXPECT_LT(Bright(-2, 0), 10);
    EXPECT_GT(Bright(0, 0), 200);
    EXPECT_LT(Bright(2, 0), 10) << "there is no such map";
}

TEST_F(PictureTest, VolumesChangeThePictureAsFarAsTheyOverride) {
    // A middling colour leaves room to get brighter. With a full one the steps between usual, half
    // and all could not be told apart.
    Place(square, Glowing({0.5f, 0.3f, 0.3f, 1}), {0, 0, 0}, {4, 4, 1});
    auto volume = Create<Node>("Volume")->Add<Volume>();
    auto& colours = UseEffect(volume->effects.colourAdjustments);
    colours.exposure.value = 1;
    // The value of the exposure stays the same throughout. Whether it is applied depends on its
    // override, the weight of the volume and the switches tested below.
    auto brightWith = [&](bool overrides, float weight) {
        colours.exposure.overrides = overrides;
        volume->weight = weight;
        Show();
        return Bright(0, 0);
    };
    for (int level : {0, 2}) { // drawn at once, and in a second pass over the picture
        Quality::Now().SetLevel(level);
        SCOPED_TRACE(level);
        int usual = brightWith(false, 1), all = brightWith(true, 1), half = brightWith(true, 0.5f);
        EXPECT_GT(half, usual + 5);
        EXPECT_GT(all, half + 5);
        EXPECT_NEAR(brightWith(true, 0), usual, 1);
        colours.active = false;
        EXPECT_NEAR(brightWith(true, 1), usual, 1);
        colours.active = true;
        camera->hasEffects = false;
        EXPECT_NEAR(brightWith(true, 1), usual, 8) << "but for the glow";
        camera->hasEffects = true;
    }
}

TEST_F(PictureTest, OutlinesGoAroundWhatIsChosen) {
    auto chosen = Create<Node>("Chosen");
    Place(square, Glowing(Red), {0, 0, 2}, {2, 2, 1})->SetParent(chosen);
    // It stands before the right edge of the chosen square and covers 0.5 to 1.5, so the outline
    // there, from 1 to 1.3, lies behind it.
    Place(square, Glowing(Blue), {1, 0, 0}, {1, 1, 1});
    auto outline = chosen->Add<ModelOutline>();
    outline->colour = Green;
    outline->width = 40; // 3 pixels here
    Show();
    EXPECT_EQ(Main(0, 1.15f), 'g');
    EXPECT_EQ(Main(0, 0), 'r');
    EXPECT_EQ(Main(1.15f, 0), 'g') << "also behind something";
    // Now the outline gives way to the blue square on the right but is still drawn on the left,
    // where nothing covers it.
    outline->parts = OutlineParts::Visible;
    Show();
    EXPECT_EQ(Main(1.2f, 0), 'b');
    EXPECT_EQ(Main(-1.15f, 0), 'g');

    auto shade = Place(square, Glowing(Blue), {0, -2, 2}, {1, 1, 1}); // on the ground before it
    shade->SetParent(chosen);
    // Something that neither casts nor takes shadows isn't outlined, though it belongs to the
    // chosen node. It is drawn itself, but 0.15 below its lower edge there must be no green.
    shade->Get<Renderer>()->SetCastsShadows(false);
    shade->Get<Renderer>()->SetTakesShadows(false);
    Show();
    EXPECT_EQ(Main(0, -2), 'b');
    EXPECT_NE(Main(0, -2.65f), 'g');
}

// Whoever stands close before the camera is drawn in dots, for instance.
TEST_F(PictureTest, OutlinesDontFillWhatIsSeenBetweenDots) {
    // Mostly shown, so it leaves single pixels through which the chosen square far behind can be
    // seen. Each of those has an edge all round, and none may count as one of the outline.
    Place(square, Glowing(Blue), {0, 0, 0}, {6, 6, 1})->Get<Renderer>()->SetShown(0.85f);
    auto chosen = Place(square, Glowing(Red), {0, 0, 20}, {2, 2, 1});
    auto outline = chosen->Add<ModelOutline>();
    outline->colour = Green;
    outline->parts = OutlineParts::Visible;
    Show();
    int green = 0;
    // Steps of 0.1 are single pixels. The range goes 0.5 beyond the chosen square on each side, so
    // an outline around it would be found too.
    for (float x = -1.5f; x < 1.5f; x += 0.1f)
        for (float y = -1.5f; y < 1.5f; y += 0.1f)
            green += Main(x, y) == 'g';
    EXPECT_EQ(green, 0);
}

// Each room takes the surroundings of the one before, and gives them back.
TEST_F(PictureTest, RoomsLeaveNoPictureOfTheirSky) {
    int before = 0;
    for (int room = 0; room < 4; ++room) {
        const Environment kept = Environment::Now();
        auto sky = Create<Material>("sky");
        Environment::Now().sky = sky;
        Show();
        // The old surroundings come back before the sky is destroyed, so that they don't refer to
        // it any more.
        Environment::Now() = kept;
        Environment::Now().Refresh();
        Destroy(sky);
        Show();
        // Counted after the second room, when what is made once and then kept already exists. From
        // there to the fourth the number must not grow.
        if (room == 1)
            before = Object::Count();
    }
    EXPECT_EQ(Object::Count(), before);
}

// The targets that cameras draw into are large.
TEST_F(PictureTest, ATurnedScreenKeepsNothingOfTheOtherWay) {
    Quality::Now().samples = 4;
    // A few pictures first, so that whatever cameras make for drawing is there before the objects
    // are counted.
    for (int picture = 0; picture < 3; ++picture)
        Show();
    const int before = Object::Count();
    for (int turn = 0; turn < 2; ++turn) {
        // The two sizes change places, and the second turn brings the first way back. What was
        // made for the old size must go each time, or the count would rise.
        Graphics::Resize(Graphics::Height(), Graphics::Width());
        Show();
        EXPECT_EQ(Object::Count(), before);
    }
}
