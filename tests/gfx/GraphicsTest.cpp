/*
 * Checks drawing, textures, materials and the window mostly by what can be read back from them.
 * The drawing tests cover a small white screen with one triangle and change the material between
 * draws, so a pixel's colour tells which setting took effect. Textures are tested once for each
 * kind of graphics, also the one that draws nothing. Pictures that are read or made later answer
 * through callbacks, so those tests run frames or drain the main thread until the answers are in.
 */
#include "engine/gfx/Graphics.h"

#include "engine/base/MainThread.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/TextureImage.h"
#include "engine/gfx/Window.h"
#include "engine/gfx/WindowContext.h"
#include "tests/gfx/Drawing.h"

using namespace engine;

namespace {

// A shader that fills everything with one colour, at a depth.
constexpr const char* Fill = R"(
#keywords HALF
#state _SrcBlend 1
#state _Cull 0
uniform vec4 _BaseColor = vec4(1, 0, 0, 1);
uniform float depth = 0.5; // 0 is in front
#vertex
layout(location = 0) in vec2 corner;
void main() { gl_Position = vec4(corner, depth, 1); }
#fragment
out vec4 colour;
void main() {
    colour = _BaseColor;
#ifdef HALF
    colour.rgb *= 0.5;
#endif
}
)";

// One triangle is enough: its corners (-1, -1), (-1, 3) and (3, -1) reach beyond the screen, and
// what lies inside covers the whole square from -1 to 1.
std::unique_ptr<MeshBuffer> EverythingMesh() {
    // Each corner is two floats, hence the step of 8 bytes.
    auto mesh = std::make_unique<MeshBuffer>(
        std::vector<VertexField>{{0, 2, VertexField::Type::Float, 0}}, 8);
    const float corners[] = {-1, -1, -1, 3, 3, -1};
    const std::uint32_t indices[] = {0, 1, 2};
    mesh->SetVertices(std::as_bytes(std::span(corners)));
    mesh->SetIndices(indices);
    return mesh;
}

} // namespace

// The screen isn't cleared between the draws. Each expected colour builds on the one before, so
// the steps can't be reordered.
TEST_F(Drawing, MaterialsSayHowToDraw) {
    auto mesh = EverythingMesh();
    auto material = Create<Material>(Create<Shader>("fill", Fill));
    Graphics::Draw(*mesh, *material);
    EXPECT_EQ(At(5, 5), "FF0000") << "the shader's default";

    material->SetFloat("depth", 0.9f);
    material->SetColour("_BaseColor", {0, 1, 0, 1});
    Graphics::Draw(*mesh, *material);
    EXPECT_EQ(At(5, 5), "FF0000") << "behind what is there";

    // The depth is still 0.9, so the draw only shows because the depth test is off. HALF turns a
    // green of 1 into 0.5, which is 80 in hex.
    material->SetInt("_ZTest", 0);
    material->SetKeyword("HALF", true);
    Graphics::Draw(*mesh, *material);
    EXPECT_EQ(At(5, 5), "008000");

    // Half of the new blue is added to half of what is there: green 80 becomes 40, and blue
    // becomes 80.
    material->SetColour("_BaseColor", {0, 0, 1, 0.5f});
    material->SetKeyword("HALF", false);
    material->SetInt("_SrcBlend", int(BlendFactor::SourceAlpha));
    material->SetInt("_DstBlend", int(BlendFactor::OneMinusSourceAlpha));
    Graphics::Draw(*mesh, *material);
    EXPECT_EQ(At(5, 5), "004080");

    // Blending is still on, but an alpha of 1 leaves nothing of the old colour.
    ValueTable own;
    own.Set("_BaseColor", Vector4{1, 1, 1, 1});
    Graphics::Draw(*mesh, *material, &own);
    EXPECT_EQ(At(5, 5), "FFFFFF") << "an object's own value comes first";
}

TEST_F(Drawing, FaultyShadersAreReportedOnce) {
    auto mesh = EverythingMesh();
    auto material = Create<Material>(
        Create<Shader>("odd", "#vertex\nvoid main() {}\n#fragment\nvoid main() { nonsense; }"));
    // The mistake is in the fourth line of the whole text, counted across both parts. One error is
    // expected for two draws, so the second has to stay silent, and neither counts as a call.
    ExpectError("shader odd doesn't compile: fragment part: 0:4");
    Graphics::Draw(*mesh, *material);
    Graphics::Draw(*mesh, *material);
    EXPECT_EQ(Graphics::FrameCounts().calls, 0);
}

TEST_F(Drawing, DrawsIntoTexturesAndReadsThem) {
    auto photo = Create<RenderTexture>(8, 4);
    Graphics::SetTarget(photo);
    Graphics::Clear(Colour::Clear);
    Paint paint;
    // Fills the lower two of the four rows; the upper two stay transparent.
    paint.Add({.area = {0, 0, 8, 2}, .colour = {1, 0, 0, 0.5f}});
    PaintList list;
    list.SetOrder(std::array{&paint});
    Show(list);
    Graphics::SetTarget(nullptr);
    EXPECT_EQ(At(2, 1), "FFFFFF") << "the screen stays as it was";

    Image image = ReadImage(*photo); // from the top, and its colours aren't darkened
    EXPECT_EQ(image.At(3, 0)[3], 0);
    EXPECT_EQ(image.At(3, 3)[0], 255);
    // Half of 255 is 127.5, which may be rounded either way.
    EXPECT_NEAR(image.At(3, 3)[3], 128, 1);

    Paint copy;
    // Ten times the size: the red half now covers the rows below 20 and the empty one those above.
    // Half red over white gives FF7F7F.
    copy.Add({.area = {0, 0, 80, 40}, .texture = photo});
    list.SetOrder(std::array{&copy});
    Show(list);
    EXPECT_EQ(At(40, 10), "FF7F7F");
    EXPECT_EQ(At(40, 30), "FFFFFF");
}

// Every TEST_P of this fixture runs once with each kind listed below, so textures must keep their
// pixels without a graphics driver too.
class GraphicsTest : public World, public testing::WithParamInterface<Graphics::Kind> {
protected:
    GraphicsTest() { EXPECT_TRUE(Graphics::Start({.kind = GetParam(), .title = ""})); }
    ~GraphicsTest() override { Graphics::Stop(); }
};
INSTANTIATE_TEST_SUITE_P(Kinds, GraphicsTest,
                         testing::Values(Graphics::Kind::None, Graphics::Kind::OffScreen));

TEST_P(GraphicsTest, TexturesKeepTheirPixels) {
    using Bytes = std::vector<std::uint8_t>;
    auto texture =
        Create<Texture>(TextureInfo{.width = 2, .height = 3, .format = TextureInfo::Format::R8},
                        Bytes{1, 2, 3, 4, 5, 6}, Rows::FromTop);
    // The rows were given from the top as 1 2, 3 4, 5 6. Without a word on the order, they are
    // read from the bottom.
    EXPECT_EQ(texture->Read(), (Bytes{5, 6, 3, 4, 1, 2}));
    // The right column of the two lowest rows, from below: 8 replaces 6, and 9 replaces 4.
    texture->Update(1, 0, 1, 2, Bytes{8, 9});
    EXPECT_EQ(texture->Read(Rows::FromTop), (Bytes{1, 2, 3, 9, 5, 8}));
    EXPECT_EQ(texture->Read(1, 1, 1, 2), (Bytes{9, 2}));

    // In turn: a part too wide for its place, two bytes for one pixel, rows beyond the top, and
    // sides of zero or above the limit.
    EXPECT_THROW(texture->Update(1, 0, 2, 1, Bytes{1, 2}), Error);
    EXPECT_THROW(texture->Update(0, 0, 1, 1, Bytes{1, 2}), Error);
    EXPECT_THROW(texture->Read(0, 2, 1, 2), Error);
    EXPECT_THROW(Create<Texture>(TextureInfo{.width = 0}), Error);
    EXPECT_THROW(Create<Texture>(TextureInfo{.height = Texture::LargestSide + 1}), Error);
}

class MaterialTest : public World {};

TEST_F(MaterialTest, ValuesSurviveAChangeOfShader) {
    auto fill = Create<Shader>("fill", Fill);
    auto other =
        Create<Shader>("other", "uniform float size = 3;\n#keywords GLOW\n#vertex\n#fragment\n");
    auto picture = Create<Texture>();
    auto material = Create<Material>(fill);
    EXPECT_EQ(material->GetColour("_BaseColor"), (Colour{1, 0, 0, 1}));
    EXPECT_FALSE(material->Has("size"));

    // The first shader declares neither _BaseMap, _Mode nor GLOW. The material keeps them all the
    // same, and they outlast the change to a shader that doesn't know _BaseColor either.
    material->SetColour("_BaseColor", {0, 0.5f, 1, 1});
    material->SetTexture("_BaseMap", picture);
    material->SetInt("_Mode", 3);
    material->SetKeyword("GLOW", true);
    material->SetShader(other);
    EXPECT_EQ(material->GetColour("_BaseColor"), (Colour{0, 0.5f, 1, 1}));
    EXPECT_EQ(material->GetTexture("_BaseMap"), picture);
    EXPECT_EQ(material->GetInt("_Mode"), 3);
    EXPECT_EQ(material->GetFloat("_Mode"), 3);
    EXPECT_EQ(material->GetFloat("size"), 3);
    EXPECT_TRUE(material->HasKeyword("GLOW"));

    // The copy has its own values but shares the texture.
    auto copy = material->Copy();
    copy->SetInt("_Mode", 4);
    EXPECT_EQ(material->GetInt("_Mode"), 3);
    EXPECT_EQ(copy->GetTexture("_BaseMap"), picture);
}

// The picture is that of the moment of asking, whatever happens to the texture afterwards.
TEST_F(Drawing, PicturesAreReadLater) {
    // The second round runs after graphics have stopped, and the fixture stops them once more at
    // its end, so Stop must bear a second call.
    for (bool draws : {true, false}) {
        SCOPED_TRACE(draws);
        if (!draws)
            Graphics::Stop();
        std::vector<std::uint8_t> pixels(2 * 3 * 4, 255);
        pixels[0] = 10; // the lower left corner
        auto texture = Create<Texture>(TextureInfo{.width = 2, .height = 3}, pixels);
        std::vector<Image> seen;
        ReadImageLater(*texture, [&](const Image& image) {
            seen.push_back(image);
            if (seen.size() == 1) // asking for the next one from within an answer
                ReadImageLater(*Texture::White(), [&](const Image& next) { seen.push_back(next); });
        });
        // The answer must not come from within the call that asks for it.
        EXPECT_TRUE(seen.empty());
        texture->Update(0, 0, 2, 3, std::vector<std::uint8_t>(pixels.size(), 0));
        DestroyNow(texture);
        for (int frame = 0; frame < 100 && seen.size() < 2; ++frame)
            Run(0.02);
        ASSERT_EQ(seen.size(), 2u);
        EXPECT_EQ(seen[0].Height(), 3);
        // The image starts with its top row, so the lower left corner comes after two rows of two
        // pixels with four bytes each.
        EXPECT_EQ(seen[0].Pixels()[2 * 2 * 4], 10);
        EXPECT_EQ(seen[0].Pixels()[0], 255);
        EXPECT_EQ(seen[1].Width(), 1);
    }
}

TEST_F(Drawing, PicturesAreMadeLater) {
    Image picture(999, 700); // more than a driver gets at once
    // Each pixel holds its own place, so a part that ends up elsewhere shows. Red and green take
    // the low eight bits of x and y, and blue the rest: (300, 600) gives 44, 88 and 33.
    for (int y = 0; y < 700; ++y)
        for (int x = 0; x < 999; ++x)
            std::ranges::copy(std::array{x, y, x >> 8 | y >> 8 << 4, 255}, picture.At(x, y));
    std::vector<std::uint8_t> seen;
    std::string mistake;
    MakeTextureLater([] { return Failure("damaged"); }, {},
                     [&](const Result<Ref<Texture>>& made) { mistake = made.error(); });
    MakeTextureLater([=] { return picture; }, {},
                     [&](const Result<Ref<Texture>>& made) { seen = ReadImage(**made).Pixels(); });
    // Both callbacks write to local variables by reference, so the answers must be in before the
    // test ends.
    EXPECT_TRUE(MainThread::DrainUntil([&] { return !seen.empty(); }));
    EXPECT_EQ(mistake, "damaged");
    // Compared as a plain truth, since a failed EXPECT_EQ would print from nearly 2.8 million
    // bytes.
    EXPECT_TRUE(seen == picture.Pixels());
}

class WindowTest : public World {};

TEST_F(WindowTest, ShowsAWholePhoneScreenInAnyShape) {
    struct Case {
        int width, height;
        bool isWide;
        ScreenPlace place;
    };
    // The place keeps a shape between 1:2 and 1:2.4 and is centred. At 1920 x 1080 upright it is
    // 1080 / 2 = 540 wide, with (1920 - 540) / 2 = 690 on either side. The strip is too tall, so
    // it gets 300 * 2.4 = 720 of the height.
    const Case cases[] = {
        {540, 1200, false, {0, 0, 540, 1200}},    // a phone's own shape
        {1000, 1000, false, {250, 0, 500, 1000}}, // square
        {1920, 1080, false, {690, 0, 540, 1080}}, // maximised
        {1920, 1080, true, {0, 60, 1920, 960}},   // and turned
        {300, 1000, false, {0, 140, 300, 720}},   // a strip
    };
    for (const Case& c : cases)
        EXPECT_EQ(PlaceScreen(c.width, c.height, c.isWide), c.place)
            << c.width << " x " << c.height;
}

TEST_F(WindowTest, WorksWithoutADisplay) {
    // Takes away whatever is waiting already, so that the count below covers only the two events
    // made here.
    Window::TakeEvents();
    Window::Inject({.kind = InputEvent::Kind::Text, .text = "hi"});
    Window::SetSize(2400, 1080);
    auto events = Window::TakeEvents();
    ASSERT_EQ(events.size(), 2u);
    EXPECT_EQ(events[0].text, "hi");
    EXPECT_EQ(events[1].kind, InputEvent::Kind::Resize);
    EXPECT_EQ(Graphics::Screen()->Width(), 2400);
    EXPECT_TRUE(Window::TakeEvents().empty());
    Window::SetSize(1080, 2400);
    Window::SetClipboard("copied");
    EXPECT_EQ(Window::Clipboard(), "copied");
}
