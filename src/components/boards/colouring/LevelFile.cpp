/*
 * Reads from a file's numbers which pixels belong to which region, and finds the region at a
 * pixel. Parse goes from front to back through one Reader, which cuts off what it has read, so the
 * order of the reads is the format itself. A checked number that is out of range throws an Error,
 * which Parse turns into a failed Result. Whoever gets a LevelFile from it can use the bounds and
 * runs without checking them again.
 */
#include "components/boards/colouring/LevelFile.h"

#include "engine/image/Image.h"

#include <bit>
#include <cmath>
#include <cstring>

bool LevelRegion::Contains(int x, int y) const {
    if (x < minX || x > maxX || y < minY || y > maxY)
        return false;
    int at = pixelsByX ? y : x;
    const auto& line = pixelsInRegion[std::size_t(pixelsByX ? x - minX : y - minY)];
    return std::ranges::any_of(line, [=](Run run) { return run.from <= at && at <= run.to; });
}

const LevelRegion* LevelFile::GetRegionAt(int x, int y) const {
    auto region =
        std::ranges::find_if(regions, [=](const LevelRegion& one) { return one.Contains(x, y); });
    return region == regions.end() ? nullptr : &*region;
}

namespace {

// Files come from outside: whatever they say is checked here, and nowhere else.
class Reader {
public:
    explicit Reader(std::string_view bytes) : rest_(bytes) {}

    int Number() { return std::bit_cast<std::int32_t>(Bits()); }
    int Number(int least, int most, const char* what) {
        int number = Number();
        Check(number >= least && number <= most, what);
        return number;
    }
    float Fraction() {
        float number = std::bit_cast<float>(Bits());
        Check(std::isfinite(number), "a place in the picture");
        return number;
    }
    // A count of things with so many numbers each, all of which must still fit into the file.
    int Count(int numbers, const char* what) {
        int count = Number();
        // Divides instead of multiplying, so a huge count can't overflow: with 40 bytes left and 3
        // numbers each, at most 3 things pass.
        Check(count >= 0 && std::size_t(count) <= rest_.size() / 4 / std::size_t(numbers), what);
        return count;
    }
    void Skip(int numbers) { rest_.remove_prefix(std::size_t(numbers) * 4); }

    static void Check(bool isRight, const char* what) {
        if (!isRight)
            throw Error(Format("{0} is wrong", what));
    }

private:
    std::uint32_t Bits() {
        Check(rest_.size() >= 4, "the length");
        unsigned char b[4];
        std::memcpy(b, rest_.data(), 4);
        rest_.remove_prefix(4);
        // Put together from single bytes, so the machine's own byte order doesn't matter: 1, 2, 0,
        // 0 gives 513.
        return std::uint32_t(b[0]) | std::uint32_t(b[1]) << 8 | std::uint32_t(b[2]) << 16 |
               std::uint32_t(b[3]) << 24;
    }
    std::string_view rest_;
};

// Cuts off what lies beyond the bounds, which has never counted.
std::vector<LevelRegion::Run> ReadLine(Reader& reader, int least, int most) {
    std::vector<LevelRegion::Run> runs;
    int count = reader.Count(1, "the length of a line");
    for (int i = 0; i < count / 2; ++i) {
        // `from` is read before `to`, as declarators are evaluated in order. Within 10 to 20, a
        // run from 5 to 12 becomes 10 to 12, while 25 to 30 becomes 25 to 20 and is dropped.
        int from = std::max(reader.Number(), least), to = std::min(reader.Number(), most);
        if (from <= to)
            runs.push_back({from, to});
    }
    // An odd number at the end makes no run but must be passed, or the next line would begin with
    // it.
    reader.Skip(count % 2);
    return runs;
}

LevelRegion ReadRegion(Reader& reader, int id, const LevelFile& file) {
    constexpr int OwnNumbers = 3, MostPictures = 64;
    LevelRegion region;
    region.id = id;
    region.colorIndex = reader.Number();
    region.minX = reader.Number(0, file.width - 1, "the place of a region");
    region.minY = reader.Number(0, file.height - 1, "the place of a region");
    // In a file 100 wide with minX 90, at most 10 passes, so maxX is at most 99. PictureArea
    // writes pixels by these bounds.
    int width = reader.Number(1, file.width - region.minX, "the width of a region");
    int height = reader.Number(1, file.height - region.minY, "the height of a region");
    region.maxX = region.minX + width - 1;
    region.maxY = region.minY + height - 1;
    for (int i = 0; i < OwnNumbers; ++i) // skips the place of its number, for colouring by numbers
        reader.Number();
    // Lines go along the longer side, which makes fewer of them: 3 by 10 has 3 columns, while a
    // square has rows.
    region.pixelsByX = width < height;
    for (int i = 0; i < std::min(width, height); ++i)
        region.pixelsInRegion.push_back(region.pixelsByX
                                            ? ReadLine(reader, region.minY, region.maxY)
                                            : ReadLine(reader, region.minX, region.maxX));
    reader.Number(0, MostPictures - 1, "the picture of a region");
    for (float& side : region.atlasUvs)
        side = reader.Fraction();
    return region;
}

long long Pixels(const LevelRegion& region) {
    long long sum = 0;
    for (const auto& line : region.pixelsInRegion)
        for (auto run : line)
            sum += run.to - run.from + 1;
    return sum;
}

} // namespace

Result<LevelFile> LevelFile::Parse(std::string_view bytes) {
    // LeastNumbers is the smallest region: its colour, four for place and size, three skipped, the
    // length of one line, its picture and four sides.
    constexpr int LargestSide = 4096, Layers = 4, LeastNumbers = 14;
    Reader reader(bytes);
    LevelFile file;
    try {
        file.width = reader.Number(1, LargestSide, "the width");
        file.height = reader.Number(1, LargestSide, "the height");
        long long room = 1ll * file.width * file.height;
        Reader::Check(room <= engine::Image::LargestSize, "the size");
        reader.Skip(3 * reader.Count(3, "the number of colours"));
        int count = reader.Count(LeastNumbers, "the number of regions");
        room *= Layers; // bounds the time that it takes to draw them all
        for (int i = 0; i < count; ++i) {
            file.regions.push_back(ReadRegion(reader, i, file));
            room -= Pixels(file.regions.back());
            Reader::Check(room >= 0, "the size of the regions");
        }
    } catch (const Error& error) {
        return engine::Failure(std::string("a picture to colour is damaged: ") + error.what());
    }
    return file;
}
