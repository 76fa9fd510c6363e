/*
 * Reads an .obj text line by line. Places, picture points and normals pile up in lists_ for the
 * whole file, while faces fill corners_ and triangles_ for the current group. A "g" or "o" line
 * and the end of the text call FinishGroup, which makes a mesh and a part of them. The first
 * mistake ends the reading, and budget_ limits how many corners and groups a file may bring. Other
 * kinds of lines are passed over.
 */
#include "engine/models/ObjReader.h"

#include "engine/models/Conversions.h"

#include <charconv>

namespace engine {

// Cuts the next word off the front of `words`. The result is empty once nothing but blanks is
// left; std::min turns "not found" into the end of the text.
static std::string_view NextWord(std::string_view& words) {
    std::size_t start = std::min(words.find_first_not_of(" \t\r"), words.size());
    std::size_t end = std::min(words.find_first_of(" \t\r", start), words.size());
    std::string_view word = words.substr(start, end - start);
    words.remove_prefix(end);
    return word;
}

Result<void> ObjReader::Read(std::string_view text) {
    // Part 0 is the top that all groups hang below. "props/chair" gives "chair"; without a slash
    // rfind gives npos, which plus 1 is 0, so the whole name stays.
    model_.parts_.emplace_back().name = model_.name_.substr(model_.name_.rfind('/') + 1);
    model_.materials_.push_back(Create<Material>("surface"));
    while (!text.empty() && mistake_.empty()) {
        std::size_t end = std::min(text.find('\n'), text.size());
        ReadLine(text.substr(0, end));
        // Skips the line break too, if there is one; the last line may lack it.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    // No further group line follows the last group, so it is finished here. After a mistake this
    // builds nothing, but groups finished earlier stay in the model.
    FinishGroup();
    if (mistake_.empty() && model_.meshes_.empty())
        Fail("it has no faces");
    return mistake_.empty() ? Result<void>() : Failure(mistake_);
}

void ObjReader::Fail(std::string mistake) {
    // Later mistakes often follow from the first, so the first is kept.
    if (mistake_.empty())
        mistake_ = std::move(mistake);
}

void ObjReader::ReadLine(std::string_view line) {
    std::string_view kind = NextWord(line);
    if (kind == "v")
        lists_[0].push_back(ReadNumbers(line, 3));
    else if (kind == "vt")
        lists_[1].push_back(ReadNumbers(line, 2));
    else if (kind == "vn")
        lists_[2].push_back(ReadNumbers(line, 3));
    else if (kind == "f")
        ReadFace(line);
    else if (kind == "g" || kind == "o") {
        FinishGroup();
        group_ = Trim(line);
    }
}

std::array<float, 3> ObjReader::ReadNumbers(std::string_view words, int count) {
    std::array<float, 3> numbers{};
    for (int i = 0; i < count; ++i) {
        std::string_view word = NextWord(words);
        // The whole word must be a number. The comparison is turned round so that NaN, which is
        // never less than anything, fails too.
        auto end = std::from_chars(word.data(), word.data() + word.size(), numbers[i]).ptr;
        if (word.empty() || end != word.data() + word.size() || !(std::abs(numbers[i]) < 1e9f))
            Fail("a point stands nowhere: " + std::string(word));
    }
    return numbers;
}

// "7/3/5", "7/3", "7//5" or "7"; from 1 on, or back from the last.
ObjReader::Corner ObjReader::ReadCorner(std::string_view word) {
    Corner corner{-1, -1, -1};
    const char *at = word.data(), *end = at + word.size();
    for (int list = 0; list < 3 && at < end; ++list, ++at) {
        // An empty place keeps its -1. In "7//5" the second slash is met at list 1 and skipped,
        // and the 5 goes to list 2.
        if (*at == '/' && list > 0)
            continue;
        int number = 0, count = int(lists_[list].size());
        at = std::from_chars(at, end, number).ptr;
        // With 8 places, 7 gives index 6 and -1 gives 7. A 0, or a word that from_chars can't read
        // and leaves at 0, gives -1 and fails below.
        corner[list] = number < 0 ? count + number : number - 1;
        if (corner[list] < 0 || corner[list] >= count || (at < end && *at != '/')) {
            Fail("a face has no such point: " + std::string(word));
            return corner;
        }
    }
    return corner;
}

void ObjReader::ReadFace(std::string_view words) {
    std::vector<std::uint32_t> face;
    for (std::string_view word = NextWord(words); !word.empty(); word = NextWord(words)) {
        Corner corner = ReadCorner(word);
        // Corners that agree in all three indices share one point of the mesh; a place with two
        // normals becomes two points.
        auto [known, isNew] = known_.emplace(corner, std::uint32_t(corners_.size()));
        if (isNew)
            corners_.push_back(corner);
        face.push_back(known->second);
        constexpr std::size_t most = 300; // all that a corner and its triangle may take
        // 96 MiB at 300 bytes a corner allow about 335,000 corners.
        if (budget_ < most)
            Fail("it is too large");
        if (!mistake_.empty())
            return;
        budget_ -= most;
    }
    // Cuts the face into a fan around its first corner: 0, 1, 2, 3 gives 0, 2, 1 and 0, 3, 2.
    // Fewer than three corners give nothing.
    for (std::size_t i = 2; i < face.size(); ++i)
        triangles_.insert(triangles_.end(), {face[0], face[i], face[i - 1]}); // ours go clockwise
}

void ObjReader::FinishGroup() {
    // known_ points into corners_, so both start anew together. lists_ stays, as .obj files count
    // their points through all groups.
    known_.clear();
    auto corners = std::exchange(corners_, {});
    auto triangles = std::exchange(triangles_, {});
    // Bytes of a node in the world, with some more for the time that it costs.
    constexpr std::size_t built = 4000;
    if (triangles.empty() || !mistake_.empty())
        return;
    if (budget_ < built)
        return Fail("it has too many groups");
    budget_ -= built;

    std::vector<Vector3> points, normals;
    std::vector<Vector2> uvs;
    bool hasNormals = true;
    for (auto [place, picture, normal] : corners) {
        auto vector = [&](int list, int i) {
            // A missing picture point or normal becomes zeros.
            auto [x, y, z] = i < 0 ? std::array<float, 3>{} : lists_[list][std::size_t(i)];
            return Vector3(x, y, z);
        };
        points.push_back(Mirrored(vector(0, place)));
        uvs.push_back({vector(1, picture).x, vector(1, picture).y});
        normals.push_back(Mirrored(vector(2, normal)));
        // One corner without a normal is enough to have them all computed.
        hasNormals &= normal >= 0;
    }
    auto mesh = Create<Mesh>(group_);
    mesh->SetPoints(std::move(points));
    mesh->SetUvs(std::move(uvs));
    mesh->SetTriangles(0, std::move(triangles));
    if (hasNormals)
        mesh->SetNormals(std::move(normals));
    else
        mesh->ComputeNormals();
    model_.meshes_.push_back(mesh);

    Model::Part& part = model_.parts_.emplace_back();
    part.name = Replace(group_, "/", "_"); // "/" separates the names in paths
    part.parent = 0;
    part.mesh = mesh;
    part.materials = model_.materials_;
}

} // namespace engine
