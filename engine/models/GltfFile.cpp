/*
 * Reads a glTF file, as bare JSON or in its binary form, and hands out its numbers and pictures.
 * The constructor fills root_ and buffers_; after that FindView and FindNumbers work out ranges
 * and check them, and Read turns the bytes into lists. What goes wrong is noted by Fail while the
 * method still returns something, often empty, so callers have to look at the mistake before they
 * use a result. Once there is one, further calls of Read return empty lists.
 */
#include "engine/models/GltfFile.h"

#include "engine/base/Numbers.h"
#include "engine/data/Encode.h"
#include "engine/files/Content.h"

#include <cmath>
#include <cstring>

namespace engine {

namespace {

// glTF has no 5124, so the count starts again at 5125.
enum ComponentType { Byte = 5120, UnsignedByte, Short, UnsignedShort, UnsignedInt = 5125, Float };

// 0 marks a type that isn't known, which FindNumbers and Read refuse.
int SizeOf(int type) {
    switch (type) {
    case Byte:
    case UnsignedByte: return 1;
    case Short:
    case UnsignedShort: return 2;
    case UnsignedInt:
    case Float: return 4;
    default: return 0;
    }
}

template <class T>
T Load(const char* place) {
    // Copied, as the place may not be aligned for T. The bytes are taken in the machine's order,
    // which has to be little-endian like the file's.
    T value;
    std::memcpy(&value, place, sizeof value);
    return value;
}

// A double holds each 32-bit whole number and float exactly, so one way of reading does for the
// types above.
double LoadNumber(const char* place, int type) {
    switch (type) {
    case Byte: return Load<std::int8_t>(place);
    case UnsignedByte: return Load<std::uint8_t>(place);
    case Short: return Load<std::int16_t>(place);
    case UnsignedShort: return Load<std::uint16_t>(place);
    case UnsignedInt: return Load<std::uint32_t>(place);
    default: return Load<float>(place);
    }
}

double LargestOf(int type) {
    return type == Byte ? 127 : type == UnsignedByte ? 255 : type == Short ? 32767 : 65535;
}

int PartsOfType(std::string_view type) {
    constexpr std::pair<std::string_view, int> types[] = {
        {"SCALAR", 1}, {"VEC2", 2}, {"VEC3", 3}, {"VEC4", 4}, {"MAT4", 16}};
    for (auto [name, parts] : types)
        if (name == type)
            return parts;
    return 0;
}

// A size or place in the file; too large for any file when it is none.
std::size_t Size(const Json& json, long long fallback = 0) {
    // Below 0 or above 2^40 it becomes 2^41, which lies beyond any buffer and is still small
    // enough that adding such sizes can't overflow.
    long long size = json.AsLong(fallback);
    return size < 0 || size > 1ll << 40 ? std::size_t(1) << 41 : std::size_t(size);
}

} // namespace

GltfFile::GltfFile(std::string_view bytes, std::string_view folder) : folder_(folder) {
    if (bytes.starts_with("glTF"))
        ReadBinary(bytes);
    else
        ReadJson(bytes, {});
}

void GltfFile::ReadBinary(std::string_view bytes) {
    std::string_view text, binary;
    // After the header of 12 bytes each chunk has its length, its kind and then its data; kinds
    // other than the two below are passed over.
    std::size_t place = 12;
    while (bytes.size() >= place + 8) {
        std::size_t length = Load<std::uint32_t>(&bytes[place]);
        std::string_view kind = bytes.substr(place + 4, 4);
        place += 8;
        // The place is at most the size here, so the subtraction can't wrap.
        if (length > bytes.size() - place)
            return Fail("it ends too early");
        std::string_view chunk = bytes.substr(place, length);
        if (kind == "JSON")
            text = chunk;
        else if (kind == std::string_view("BIN\0", 4))
            binary = chunk;
        place += length;
    }
    ReadJson(text, binary);
}

void GltfFile::ReadJson(std::string_view text, std::string_view binary) {
    auto json = Json::Parse(text);
    if (!json)
        return Fail(json.error());
    root_ = std::move(*json);
    if (!root_["asset"]["version"].AsText().starts_with("2."))
        return Fail("it is no glTF 2 file");
    for (const Json& buffer : root_["buffers"].Items()) {
        // The binary chunk belongs to the first buffer, if that has no uri; a later one without
        // gets nothing and fails unless its length is 0.
        bool isFirst = buffers_.empty();
        if (buffer.Has("uri"))
            buffers_.emplace_back(others_.emplace_back(ReadUri(buffer["uri"].AsText())));
        else
            buffers_.emplace_back(isFirst ? binary : std::string_view());
        if (Size(buffer["byteLength"]) > buffers_.back().size())
            return Fail("a buffer ends too early");
    }
}

std::string GltfFile::ReadUri(const std::string& uri) {
    if (uri.starts_with("data:")) {
        // The text before the comma isn't looked at: what follows is taken as base64.
        std::size_t comma = uri.find(',');
        auto bytes = comma == uri.npos ? Failure("it has no data")
                                       : FromBase64(std::string_view(uri).substr(comma + 1));
        if (!bytes)
            return Fail("its data can't be read: " + bytes.error()), std::string();
        return std::move(*bytes);
    }
    if (folder_.empty())
        return Fail("it needs another file: " + uri), std::string();
    auto bytes = Content::Read(folder_ + "/" + UrlDecode(uri));
    if (!bytes)
        return Fail(bytes.error()), std::string();
    return std::move(*bytes);
}

const Json& GltfFile::Entry(std::string_view list, const Json& number) {
    // Static, as a reference to it goes out after a failure and must stay valid.
    static const Json none;
    const Json& entries = root_[list];
    long long index = number.AsLong(-1);
    if (index >= 0 && index < (long long)entries.Size() && entries.IsArray())
        return entries[std::size_t(index)];
    Fail(Format("it has no {0} {1}", list, number.AsText("?")));
    return none;
}

GltfFile::View GltfFile::FindView(const Json& number) {
    const Json& view = Entry("bufferViews", number);
    // A missing buffer or length counts as -1 and so ends up too large, while a missing offset is
    // 0.
    std::size_t buffer = Size(view["buffer"], -1), start = Size(view["byteOffset"]);
    std::size_t length = Size(view["byteLength"], -1);
    if (buffer >= buffers_.size() || start > buffers_[buffer].size() ||
        length > buffers_[buffer].size() - start)
        return Fail("a part leads out of its buffer"), View();
    return {buffers_[buffer].substr(start, length), Size(view["byteStride"])};
}

int GltfFile::PartsOf(const Json& accessor) {
    return PartsOfType(Entry("accessors", accessor)["type"].AsText());
}

GltfFile::Numbers GltfFile::FindNumbers(const Json& accessor, int parts) {
    const Json& about = Entry("accessors", accessor);
    Numbers numbers;
    numbers.count = Size(about["count"]);
    numbers.type = about["componentType"].AsInt();
    numbers.isFraction = about["normalized"].AsBool();
    std::size_t size = std::size_t(SizeOf(numbers.type)) * parts;
    if (!size || PartsOf(accessor) != parts)
        return Fail("numbers are of another kind than they should be"), Numbers();
    if (!about.Has("bufferView")) { // zeros, which take no room in the file
        // No bytes in the file bound the count here, hence a limit of its own.
        constexpr std::size_t most = 1'000'000;
        return numbers.count <= most ? numbers : (Fail("it is too large"), Numbers());
    }
    View view = FindView(about["bufferView"]);
    numbers.stride = view.stride ? view.stride : size;
    std::size_t start = Size(about["byteOffset"]);
    // The last one needs its size but no full stride: 44 bytes with size 12 and stride 16 hold (44
    // - 12) / 16 + 1 = 3.
    std::size_t fit = start + size > view.bytes.size()
                          ? 0
                          : (view.bytes.size() - start - size) / numbers.stride + 1;
    if (numbers.stride < size || numbers.count > fit)
        return Fail("numbers lead out of their part"), Numbers();
    // With a count of 0 the start may lie past the end, where substr would throw.
    numbers.bytes = view.bytes.substr(std::min(start, view.bytes.size()));
    return numbers;
}

template <class T, class Take>
std::vector<T> GltfFile::Read(const Json& accessor, int parts, Take take) {
    Numbers numbers = FindNumbers(accessor, parts);
    if (!mistake_.empty())
        return {};
    // Begins as zeros, which stay where there is no bufferView.
    std::vector<T> read(numbers.count * parts);
    auto takeAll = [&](const Numbers& from, std::size_t index, T* into) {
        for (int part = 0; part < parts; ++part)
            into[part] = take(
                LoadNumber(&from.bytes[index * from.stride + part * SizeOf(from.type)], from.type),
                from.isFraction ? LargestOf(from.type) : 1);
    };
    if (!numbers.bytes.empty())
        for (std::size_t i = 0; i < numbers.count; ++i)
            takeAll(numbers, i, &read[i * parts]);

    // Some of them may be given anew, each with its number.
    const Json& sparse = Entry("accessors", accessor)["sparse"];
    if (sparse.IsNull())
        return read;
    std::size_t count = Size(sparse["count"]);
    View places = FindView(sparse["indices"]["bufferView"]);
    View values = FindView(sparse["values"]["bufferView"]);
    int placeType = sparse["indices"]["componentType"].AsInt();
    std::size_t placeSize = SizeOf(placeType), size = std::size_t(SizeOf(numbers.type)) * parts;
    std::size_t placeStart = Size(sparse["indices"]["byteOffset"]);
    std::size_t valueStart = Size(sparse["values"]["byteOffset"]);
    // Float is refused, as places in a list are whole numbers.
    if (!placeSize || placeType == Float || count > numbers.count ||
        placeStart + count * placeSize > places.bytes.size() ||
        valueStart + count * size > values.bytes.size())
        return Fail("sparse numbers lead out of their part"), std::vector<T>();
    // The new values have the same type but are tightly packed, so the same description serves
    // with other bytes and another stride.
    numbers.bytes = values.bytes.substr(valueStart);
    numbers.stride = size;
    for (std::size_t i = 0; i < count; ++i) {
        double place = LoadNumber(&places.bytes[placeStart + i * placeSize], placeType);
        if (place < 0 || place >= double(numbers.count))
            return Fail("sparse numbers lead out of their list"), std::vector<T>();
        // With 3 parts, place 7 replaces numbers 21 to 23.
        takeAll(numbers, i, &read[std::size_t(place) * parts]);
    }
    return read;
}

std::vector<float> GltfFile::Floats(const Json& accessor, int parts) {
    return Read<float>(accessor, parts, [&](double value, double largest) {
        if (!std::isfinite(value) || std::abs(value) > 1e9)
            Fail("a number is beyond all bounds");
        // A normalised Byte of -128 gives -1.008 and is raised to -1; a number that is no fraction
        // comes with a largest of 1 and stays as it is.
        return float(std::max(value / largest, largest > 1 ? -1.0 : -1e9));
    });
}

std::vector<std::uint32_t> GltfFile::WholeNumbers(const Json& accessor, int parts,
                                                  std::uint32_t limit) {
    return Read<std::uint32_t>(accessor, parts, [&](double value, double) {
        // Put this way round so that NaN fails too. The limit itself is out: with a limit of 24,
        // 23 is the last that passes.
        if (!(value >= 0 && value < limit)) {
            Fail(Format("it has no number {0}", value));
            return 0u;
        }
        return std::uint32_t(value);
    });
}

std::string GltfFile::ReadPicture(const Json& image) {
    if (image.Has("uri"))
        return ReadUri(image["uri"].AsText());
    return std::string(FindView(image["bufferView"]).bytes);
}

Result<Image> GltfFile::Picture(const Json& number) {
    // Taken out of the map, so a second call for the same picture decodes it anew.
    if (auto decoded = pictures_.extract(number.AsLong(-1)))
        return std::move(decoded.mapped());
    return Image::Decode(ReadPicture(Entry("images", number)));
}

void GltfFile::DecodePictures() {
    // A picture that can't be decoded is kept with its error; one whose bytes can't be found sets
    // the mistake, and the rest are left out.
    for (std::size_t i = 0; i < root_["images"].Size(); ++i)
        if (mistake_.empty())
            pictures_.try_emplace(i, Picture(i));
}

} // namespace engine
