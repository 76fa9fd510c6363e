/*
 * Collects the meshes below a node and writes them as Wavefront text, an .obj with an .mtl beside
 * it. ExportObj gathers all meshes in one ObjFile, ExportObjs makes one for each mesh. ObjFile
 * keeps the text and the running counts in memory, lets ExportMaterialToObj and ExportMeshToObj
 * add to them, and touches the disk only in Write. Faces refer to rows by numbers that run on
 * through the whole file, so meshes must be added one after another with the same counts.
 */
#include "editor/modelbuilder/FbxExportGameModel.h"

#include "core/util/DateTime.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/files/Files.h"
#include "engine/modelling/Welded.h"

#include <numeric>

using engine::Files, engine::Material, engine::Matrix4, engine::Mesh;

// -- One mesh ------------------------------------------------------------------------------------------------------------

namespace {

// Lines for a list of vectors, and where in it each point of the mesh finds its own.
class Table {
public:
    // A value is stored when its number equals the count of rows so far, which needs numbers given
    // in order of first appearance. Values A, B, A numbered 0, 1, 0 give two rows. Without
    // compress each point has its own number, so all values are stored.
    Table(const std::vector<Vector3>& values, bool compress) : numbers_(values.size()) {
        if (compress)
            numbers_ = engine::Welded(values);
        else
            std::iota(numbers_.begin(), numbers_.end(), 0);
        for (std::size_t i = 0; i < values.size(); ++i)
            if (numbers_[i] == int(values_.size()))
                values_.push_back(values[i]);
    }

    template <class Write>
    void WriteTo(std::string& file, const char* kind, const Write& write) const {
        for (Vector3 value : values_)
            file += kind + write(value) + "\n";
        if (!values_.empty())
            file += "\n";
    }
    int Count() const { return int(values_.size()); }
    // Rows in the file count from 1: with 8 rows from earlier meshes, this table's row 0 is
    // written as 9.
    std::string Of(std::uint32_t point, int before) const { // "" when there are none
        return numbers_.empty() ? "" : ToText(numbers_[point] + before + 1);
    }

private:
    std::vector<int> numbers_;
    std::vector<Vector3> values_;
};

std::string Numbers(Vector3 v) { return ToText(v.x) + " " + ToText(v.y) + " " + ToText(v.z); }

} // namespace

void FbxExportGameModel::ExportMeshToObj(const Node& trans, const Mesh& mesh, std::string& sw,
                                         const Materials& materials, int& currentIndex,
                                         int& currentNormalIndex, int& currentUVIndex,
                                         bool exchangeCoordinate, bool compress) {
    // Checked before anything is added to the text. ExportObj gives up the whole file on this
    // error, ExportObjs only this mesh.
    if (auto mistake = mesh.Mistake(); !mistake.empty())
        throw engine::Error("mesh " + mesh.Name() + ": " + mistake);
    std::string name = mesh.Name();
    // With compress, a repeated name gets a number: Box, Box_1, Box_2. Otherwise the count stays
    // at 0 and the names repeat.
    if (int& count = (*meshNameCountDic)[name]; compress && count++ > 0)
        name += "_" + ToText(count - 1);

    const Matrix4 place = trans.ToWorld();
    // Upright on what is stretched, too.
    const Matrix4 upright = place.Inverse();
    auto mirrored = [&](Vector3 v) { return Numbers({exchangeCoordinate ? -v.x : v.x, v.y, v.z}); };
    // Multiplies by the transposed inverse, without the shift, because a normal is a direction.
    // With a scale of 2 along x, (1, 1, 0) becomes (0.5, 1, 0) before its length is set to 1, and
    // so stays at right angles to the stretched surface.
    auto turned = [&](Vector3 v) {
        const float* m = upright.m;
        return Vector3(m[0] * v.x + m[1] * v.y + m[2] * v.z, m[4] * v.x + m[5] * v.y + m[6] * v.z,
                       m[8] * v.x + m[9] * v.y + m[10] * v.z)
            .Normalised();
    };
    std::vector<Vector3> uvs(mesh.Uvs().begin(), mesh.Uvs().end());
    const Table points(mesh.Points(), compress), normals(mesh.Normals(), compress),
        pictures(uvs, compress);
    // Places are written in world space, as the file has no transforms of its own. The mirroring
    // comes after that, so it applies to the world's x and not the node's.
    points.WriteTo(sw, "v ", [&](Vector3 v) { return mirrored(place.Point(v)); });
    normals.WriteTo(sw, "vn ", [&](Vector3 v) { return mirrored(turned(v)); });
    pictures.WriteTo(sw, "vt ", [&](Vector3 v) {
        return ToText(v.x) + " " + ToText(v.y) + (compress ? " 0.0" : "");
    });

    // Gives place/picture/normal, such as 5/2/3. Without picture points it is 5//3, without
    // normals 5/2, and with neither just 5.
    auto corner = [&](std::uint32_t point) {
        std::string text = points.Of(point, currentIndex),
                    picture = pictures.Of(point, currentUVIndex),
                    normal = normals.Of(point, currentNormalIndex);
        if (!picture.empty() || !normal.empty())
            text += "/" + picture;
        return normal.empty() ? text : text + "/" + normal;
    };
    // Mirrored faces go the other way round.
    const bool turns =
        exchangeCoordinate !=
        (Vector3::Dot(Vector3::Cross(place.Direction(Vector3::Right), place.Direction(Vector3::Up)),
                      place.Direction(Vector3::Forward)) < 0);
    for (int part = 0; part < mesh.SubMeshCount(); ++part) {
        sw += "\ng " + name + (mesh.SubMeshCount() > 1 ? "_" + ToText(part) : "") + "\n";
        // There must be a material for each sub mesh, as at() throws otherwise; ObjFile::Add fills
        // up the list before it calls.
        sw += "usemtl " + materials.at(std::size_t(part))->Name() + "\n";
        const auto& corners = mesh.Triangles(part);
        // A mirrored export of a node with mirrored scale cancels out, so corners are swapped only
        // if exactly one of the two holds: 0, 1, 2 is then written as 1, 0, 2. Indices left over
        // that don't fill a triangle are skipped.
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
            sw += "f " + corner(corners[turns ? i + 1 : i]) + " " +
                  corner(corners[turns ? i : i + 1]) + " " + corner(corners[i + 2]) + "\n";
    }
    if (compress)
        sw += "\n";
    // Raised only after the faces are written, since they need the counts from before this mesh.
    // Rows are counted, not points, because compress may write fewer.
    currentIndex += points.Count();
    currentNormalIndex += normals.Count();
    currentUVIndex += pictures.Count();
}

void FbxExportGameModel::ExportMaterialToObj(const Material& mat, std::string& sb) {
    const Colour colour = mat.GetColour("_BaseColor");
    sb += "\nnewmtl " + mat.Name() + "\nKd " + Numbers({colour.r, colour.g, colour.b}) + "\nd " +
          ToText(colour.a) + "\n";
}

// -- Files ---------------------------------------------------------------------------------------------------------------

namespace {

struct Shown {
    Ref<Node> node;
    Ref<Mesh> mesh;
    std::vector<Ref<Material>> materials;
};

// Plain meshes come first, then skinned ones, and renderers without a mesh are left out. The order
// decides the numbers that go into made-up material names.
std::vector<Shown> MeshesOf(const Node& top) {
    std::vector<Shown> all;
    auto add = [&](const auto& renderers) {
        for (const auto& renderer : renderers)
            if (auto mesh = renderer->GetMesh())
                all.push_back({Ref<Node>(&renderer->ThisNode()), mesh, renderer->Materials()});
    };
    add(top.GetAllBelow<engine::MeshRenderer>());
    add(top.GetAllBelow<engine::SkinnedMeshRenderer>());
    return all;
}

// Writes one file and the colours that go with it.
class ObjFile {
public:
    // The name must be the last part of the path given to Write, as the mtllib line has to point
    // at the .mtl written there.
    explicit ObjFile(std::string_view time, std::string_view name)
        : text_("\xEF\xBB\xBF#Built by a user\n#Time : " + std::string(time) + "\n\nmtllib " +
                std::string(name) + ".mtl\n\n") {}
    // Only materials made in Add are destroyed; those that belong to the renderers aren't in
    // made_.
    ~ObjFile() {
        for (const auto& material : made_)
            DestroyNow(material);
    }

    // Those without a name get one, so that the file tells them apart.
    void Add(Shown part, int number, bool mirror, bool compress) {
        // Missing materials are added as null, which the loop replaces with new ones.
        part.materials.resize(
            std::max(part.materials.size(), std::size_t(part.mesh->SubMeshCount())));
        for (std::size_t i = 0; i < part.materials.size(); ++i) {
            Ref<Material>& material = part.materials[i];
            if (!material || material->Name().empty()) {
                // An unnamed material is copied before it is named, so the one in the scene stays
                // unchanged. The first material of mesh Box, added as number 2, becomes Box_2_0.
                material = material ? material->Copy() : Create<Material>("surface");
                material->SetName(part.mesh->Name() + "_" + ToText(number) + "_" + ToText(i));
                made_.push_back(material);
            }
            // Materials are told apart by name alone: the first with a name is written, and later
            // parts refer to it.
            if (known_.insert(material->Name()).second)
                FbxExportGameModel::ExportMaterialToObj(*material, colours_);
        }
        FbxExportGameModel::ExportMeshToObj(*part.node, *part.mesh, text_, part.materials, points_,
                                            normals_, pictures_, mirror, compress);
    }

    Result<void> Write(const std::string& path) const { // without its ending
        // The .obj is written only once its .mtl is there, and the first failure is what the
        // caller gets.
        auto written = Files::Write(path + ".mtl", colours_);
        return written ? Files::Write(path + ".obj", text_) : written;
    }

private:
    std::string text_, colours_;
    int points_ = 0, normals_ = 0, pictures_ = 0;
    std::set<std::string> known_;
    std::vector<Ref<Material>> made_;
};

} // namespace

void FbxExportGameModel::ExportObj(const Ref<Node>& go, const std::string& outputPath,
                                   bool exchangeCoordinate, bool compress,
                                   const Callback<bool, std::string>& callback) {
    if (!go)
        return callback(false, "");
    meshNameCountDic->clear();
    if (Files::Exists(outputPath)) {
        if (auto removed = Files::RemoveFile(outputPath); !removed) {
            Log::Error(removed.error() + "该路径已存在同名文件并且删除失败！" + outputPath);
            return callback(false, "");
        }
        Log::Warning("该路径已存在同名文件，已删除！" + outputPath);
    }
    // For a/house.obj this is a/house. Write adds .obj again and the result is read back from
    // outputPath, so that path has to end in .obj.
    const std::string path = outputPath.substr(0, outputPath.rfind('.'));
    auto write = [&]() -> Result<std::string> {
        // Lives inside the lambda, so its materials are destroyed before the callback runs, even
        // when a mesh throws.
        ObjFile file(FormatDate(LocalNow(), "yyyy/MM/dd HH:mm:ss"),
                     path.substr(path.rfind('/') + 1));
        int number = 0;
        for (const Shown& part : MeshesOf(*go))
            file.Add(part, number++, exchangeCoordinate, compress);
        auto written = file.Write(path);
        return written ? Files::Read(outputPath) : engine::Failure(written.error());
    };
    Result<std::string> file;
    try {
        file = write();
    } catch (const engine::Error& error) {
        file = engine::Failure(error.what());
    }
    if (!file)
        Log::Error("a model can't be written: " + file.error());
    // Called outside the try block, so an error thrown by the callback isn't taken for a failed
    // export.
    callback(file.has_value(), file.value_or(""));
}

void FbxExportGameModel::ExportObjs(const Ref<Node>& go, const std::string& outputDir,
                                    bool exchangeCoordinate, bool compress) {
    if (!go)
        return;
    std::map<std::string, int> names;
    int number = 0;
    for (const Shown& part : MeshesOf(*go)) {
        meshNameCountDic->clear();
        // A slash in a node's name would lead into another folder. Repeated names get a number:
        // Box, Box1, Box2.
        std::string name = engine::Replace(part.node->Name(), "/", "_");
        if (int& count = names[name]; count++ > 0)
            name += ToText(count - 1);
        // Caught for each mesh, so one that can't be written is logged and the others still get
        // their files.
        try {
            ObjFile file(FormatDate(LocalNow(), "yyyy-MM-dd HH-mm-ss"), name);
            file.Add(part, number++, exchangeCoordinate, compress);
            if (auto written = file.Write(outputDir + "/" + name); !written)
                Log::Error(written.error());
        } catch (const engine::Error& error) {
            Log::Error(error.what());
        }
    }
}
