// Pictures to colour: what their files may say, and what taps do.
#include "assets/cache/ResourceManager.h"
#include "components/boards/colouring/LevelFile.h"
#include "components/boards/colouring/PictureColoringComponet.h"
#include "config/tables/BuiltInTables.h"
#include "engine/files/Content.h"
#include "engine/gfx/TextureImage.h"
#include "engine/input/Touch.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "tests/Await.h"
#include "tests/ui/UiRoots.h"

#include <bit>
#include <limits>

using engine::Touch;

namespace {

// Writes each number as four bytes, the lowest first, so 255 becomes FF 00 00 00.
std::string Bytes(const std::vector<int>& numbers) {
    std::string bytes;
    for (int number : numbers)
        for (int shift : {0, 8, 16, 24})
            bytes += char(std::uint32_t(number) >> shift & 255);
    return bytes;
}
// The files hold floats among their integers, so these are the bits of 1 and 0.5 as integers and
// can stand in the same list.
const int One = std::bit_cast<int>(1.f), Half = std::bit_cast<int>(0.5f);

// 4 x 2 pixels: a column on the left, and everything.
const std::vector<int> Small = {4, 2, 1, 255, 0, 0, 2, 0,    0,   0,  1, 2, 0,   0,
                                0, 2, 0, 1,   0, 0, 0, Half, One, -1, 0, 0, 4,   2,
                                0, 0, 0, 2,   0, 3, 2, 0,    3,   0,  0, 0, One, One};

class ColouringTest : public UiRoots {
protected:
    ColouringTest() {
        engine::Window::SetSize(2400, 1080);
        // Both the level and its picture are put into the cache under the names that Choose()
        // uses, so no test here depends on a real file for them.
        cache->AddTextAssets("small", Bytes(Small));
        engine::Image paper(4, 2, std::vector<std::uint8_t>(32, 255));
        // Only three of the pixel's four bytes become 0, so it is black but still opaque.
        std::fill_n(paper.At(3, 0), 3, std::uint8_t(0)); // a black spot at the top right
        cache->AddTexture("paper", engine::MakeTexture(paper), DownType::Texture);
        OpenPage();
    }
    void OpenPage() {
        area = engine::BuildTemplate("UI/DrawPaint/Colouring", At("UGUI/UGUIRoot"))
                   ->Get<PictureColoringComponet>();
    }
    void Choose(const std::string& id) {
        auto level = Create<LevelData>();
        level->id = id;
        level->iconPath = "paper";
        level->levelPath = "small";
        area->SetData(level);
        // The texture comes some time after SetData(), and PixelAt() needs it.
        Await([&] { return bool(area->GetPictureColor()->Texture()); });
        Run(0.04);
    }
    Colour PixelAt(int x, int y) const {
        auto bytes = area->GetPictureColor()->Texture()->Read(x, y, 1, 1);
        // Alpha is set to 1 whatever the texture holds, so comparisons are about the colour alone.
        return {float(bytes[0]) / 255, float(bytes[1]) / 255, float(bytes[2]) / 255, 1};
    }
    Ref<ResourceManager> cache = ResourceManager::GetInstance();
    Ref<PictureColoringComponet> area;
};

} // namespace

TEST_F(ColouringTest, FindsTheFirstRegionAtAPixel) {
    auto file = LevelFile::Parse(Bytes(Small));
    ASSERT_TRUE(file) << file.error();
    EXPECT_TRUE(file->regions[0].pixelsByX);
    EXPECT_FALSE(file->regions[1].pixelsByX);
    auto at = [&](int x, int y) {
        const LevelRegion* region = file->GetRegionAt(x, y);
        return region ? region->id : -1;
    };
    // The column and the whole picture share this pixel, and the earlier region in the file wins.
    EXPECT_EQ(at(0, 1), 0) << "both have it";
    EXPECT_EQ(at(3, 1), 1) << "the last pixel of both bounds";
    // The picture is 4 wide, so x = 4 is the first column outside.
    EXPECT_EQ(at(4, 1), -1);
    EXPECT_EQ(at(0, -1), -1);
}

TEST_F(ColouringTest, RefusesDamagedFiles) {
    const std::string whole = Bytes(Small);
    // Whatever the place at which a file is cut short, it has to be refused and not read beyond
    // its end.
    for (std::size_t length = 0; length < whole.size(); ++length)
        EXPECT_FALSE(LevelFile::Parse(whole.substr(0, length))) << length;
    constexpr int Huge = std::numeric_limits<int>::max();
    struct {
        // An index into the list of numbers, not into the bytes. Each entry spoils a single number
        // of a file that is otherwise good.
        std::size_t place;
        int number;
    } wrong[] = {{0, 0},    {0, -4},    {0, Huge}, {1, 100000}, {2, Huge},
                 {2, -1},   {6, Huge},  {6, -1},   {8, -1},     {8, 4},
                 {9, Huge}, {10, 0},    {10, 5},   {11, 3},     {11, Huge},
                 {15, -2},  {15, Huge}, {18, -1},  {18, Huge},  {19, 0x7fc00000}};
    for (auto [place, number] : wrong) {
        auto numbers = Small;
        numbers[place] = number;
        EXPECT_FALSE(LevelFile::Parse(Bytes(numbers))) << place << ": " << number;
    }
    auto beyond = Small; // runs of pixels are cut at the picture's bounds
    beyond[16] = -Huge;
    beyond[17] = Huge;
    auto file = LevelFile::Parse(Bytes(beyond));
    ASSERT_TRUE(file);
    // The picture is 2 high, so a run along a column ends at 1 at the latest, however far the file
    // lets it go.
    EXPECT_EQ(file->regions[0].pixelsInRegion[0][0].to, 1);
}

// Each place that a finger taps gets a colour.
TEST_F(ColouringTest, OwnPicturesHaveNoGaps) {
    auto tables = BuiltInTables();
    ASSERT_TRUE(tables);
    for (const Json& row : (*tables)["vantor_paint"].Items()) {
        const std::string name = row["binary_address"].AsText();
        auto bytes = engine::Content::Read("binary/" + name);
        ASSERT_TRUE(bytes) << name;
        auto file = LevelFile::Parse(*bytes);
        ASSERT_TRUE(file) << name << ": " << file.error();
        EXPECT_GT(file->regions.size(), 10u);
        // Looks at each seventh pixel both ways, which keeps large pictures quick to check.
        for (int y = 0; y < file->height; y += 7)
            for (int x = 0; x < file->width; x += 7)
                ASSERT_TRUE(file->GetRegionAt(x, y)) << name << " at " << x << ", " << y;
        EXPECT_TRUE(engine::Content::Read("pictures/" + row["photo_address"].AsText()));
    }
}

TEST_F(ColouringTest, ATapFillsARegionOnce) {
    Choose("whale");
    EXPECT_EQ(PixelAt(0, 0), Colour::White);
    area->SetColor({1, 0, 0, 1});
    area->OnPixelClicked(0, 0);
    // The tap was at (0, 0), and (0, 1) belongs to the same column, while (1, 1) is outside it.
    EXPECT_EQ(PixelAt(0, 1), Colour(1, 0, 0, 1));
    EXPECT_EQ(PixelAt(1, 1), Colour::White);
    EXPECT_TRUE(area->GetLevelSaveData("whale")->isCompleted) << "the other one needs none";

    area->SetColor({0, 0, 1, 1});
    area->OnPixelClicked(0, 0);
    EXPECT_EQ(PixelAt(0, 1), Colour(1, 0, 0, 1)) << "it keeps its colour";
    Tap(&area->GetPictureColor()->ThisNode()); // taps the middle
    // The middle lies outside the left column, so the tap reaches the region that covers
    // everything. The column was filled before and stays red.
    EXPECT_EQ(PixelAt(2, 0), Colour(0, 0, 1, 1));
    // This is the black spot of the paper. The fill colours the paper's white and leaves its
    // black, and here y counts from the bottom.
    EXPECT_EQ(PixelAt(3, 1), Colour(0, 0, 0, 1)) << "lines stay dark";

    // The castle uses the same file and paper, so only the id tells the two apart. Colours are
    // kept by id, for as long as the page lives.
    Choose("castle"); // another picture on the same page begins white
    EXPECT_EQ(PixelAt(2, 0), Colour::White);
    area->SetColor({0, 1, 0, 1});
    area->OnPixelClicked(2, 0);
    Choose("whale"); // and each keeps its own colours
    EXPECT_EQ(PixelAt(2, 0), Colour(0, 0, 1, 1));
    DestroyNow(&area->ThisNode());
    OpenPage();
    Choose("whale");
    EXPECT_EQ(PixelAt(2, 0), Colour::White) << "each page begins anew";
}

TEST_F(ColouringTest, FingersThatEnlargeItFillNothing) {
    Choose("whale");
    Node& picture = area->GetPictureColor()->ThisNode();
    const Vector2 still = engine::Canvas::ToPixel(picture, {-100, 0});
    Touch::Down(still, 1);
    Touch::Down(still + Vector2(100, 0), 2);
    Touch::Move(still + Vector2(150, 0), 2);
    // The fingers go from 100 to 200 pixels apart, which has to enlarge the picture. Lifting them
    // must not count as a tap.
    Touch::Move(still + Vector2(200, 0), 2);
    Run(0.04);
    Touch::Up(2);
    Touch::Up(1);
    const float scale = picture.LocalScale().x;
    EXPECT_GT(scale, 1.2f);
    EXPECT_TRUE(area->GetLevelSaveData("whale")->coloredRegions.empty());

    auto stick = Create<Node>("Stick", At("UGUI/UGUIRoot"));
    stick->Add<engine::Backdrop>();
    // The stick covers the lowest tenth of the screen at the left, 240 x 108 pixels, so the finger
    // at (5, 5) lands on it and not on the picture.
    stick->Rectangle().SetAnchors({0, 0}, {0.1f, 0.1f});
    stick->Rectangle().SetOffsets({}, {});
    Touch::Down({5, 5}, 1); // another thumb rests there
    Touch::Down(still, 2);
    // Only one finger is on the picture, so its way must not change the scale, though two are on
    // the screen.
    Touch::Move(still + Vector2(100, 0), 2);
    Touch::Up(2);
    EXPECT_EQ(picture.LocalScale().x, scale);
    // The place is worked out anew, as the picture may have moved with the finger. This touch
    // stays where it is and so is a tap, even with the other thumb resting.
    Touch::Down(engine::Canvas::ToPixel(picture, {-100, 0}), 2);
    Touch::Up(2);
    EXPECT_EQ(area->GetLevelSaveData("whale")->coloredRegions.size(), 1u);
    Touch::Up(1);
}

TEST_F(ColouringTest, WithoutItsFileNothingShows) {
    cache->AddTextAssets("broken", "no picture");
    auto level = Create<LevelData>();
    level->iconPath = "paper";
    // One name isn't in the cache at all, the other holds text that can't be parsed.
    for (const char* path : {"missing", "broken"}) {
        level->levelPath = path;
        area->SetData(level);
        // There will be no texture to wait for, so the line in the log is the sign that loading
        // has failed.
        Await([&] {
            return std::ranges::any_of(log, [&](const auto& line) {
                return line.contains(path == std::string("missing") ? "Failed to load"
                                                                    : "broken: ");
            });
        });
        // A tap on a page without a picture has to pass without effect.
        area->OnPixelClicked(0, 0);
        EXPECT_FALSE(area->GetPictureColor()->Texture());
    }
}
