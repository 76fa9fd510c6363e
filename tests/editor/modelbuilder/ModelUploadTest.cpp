// A finished model on its way to the server.
#include "editor/modelbuilder/RTCBuilderModelCreaat.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/modelling/Shapes.h"
#include "engine/models/Model.h"
#include "tests/net/Api.h"

namespace {

// Exports one model with ExportObj and reads the request as the server would receive it, taking
// the OBJ text out and parsing it again. The replies are used up in order, the first a success and
// the second a refusal, so the two exports have to stay in this sequence.
class ModelUploadTest : public Api {};

} // namespace

TEST_F(ModelUploadTest, TheModelStandsOnTheOriginOfItsFile) {
    answers = {R"({"code": "0", "upload_info": {"obj": "m.obj", "icon": "i.jpg"}})",
               R"({"code": "7"})"};
    auto models = Create<Node>("Models")->Add<RTCBuilderModelCreaat>();
    models->m_parent = Create<Node>("Model_Parent");
    auto model = Create<Node>("cube", models->m_parent);
    auto renderer = model->Add<engine::MeshRenderer>();
    renderer->SetMesh(engine::MakeShape(engine::ShapeKind::Cube));
    renderer->SetMaterials({Create<engine::Material>("stylised")});
    // Away from the origin on all three axes, so that a position left in the file would show in
    // its bounds.
    model->SetPosition({4, 2, -3});

    std::vector<std::pair<std::string, std::string>> replies;
    auto came = [&](const Json& reply, const std::string& surfaces) {
        replies.emplace_back(reply["upload_info"]["obj"].AsText(), surfaces);
    };
    models->ExportObj(model, "picture", came);
    // Checked before the reply is awaited: if the export moves the model, it must be back by the
    // time the call returns.
    EXPECT_EQ(model->Position(), Vector3(4, 2, -3));
    Await([&] { return replies.size() == 1; });
    EXPECT_EQ(replies[0].first, "m.obj");
    // One material gives one entry in the surfaces.
    EXPECT_EQ(Json::Parse(replies[0].second)->Size(), 1);

    const std::string& sent = questions.at(0).body;
    EXPECT_TRUE(questions[0].path.ends_with("upload/uploadElement"));
    EXPECT_TRUE(sent.contains("name=\"icon\"; filename=\"text.png\"") && sent.contains("picture"));
    // The file begins at its #Time line and ends at the first \r\n, which belongs to the form
    // around it. This works as long as the lines within the file end in \n alone.
    auto start = sent.find("#Time"), end = sent.find("\r\n", start);
    auto read = engine::Model::ReadObj(sent.substr(start, end - start), "cube");
    ASSERT_TRUE(read) << read.error();
    // A cube one unit high that stands on the origin has its centre at half its height. The
    // position {4, 2, -3} is gone.
    EXPECT_EQ((*read)->Meshes()[0]->Bounds().Centre(), Vector3(0, 0.5f, 0));

    ExpectError("complete error code:7");
    models->ExportObj(model, "picture", came);
    Await([&] { return replies.size() == 2; });
    // The callback runs even after a refusal, with both texts empty, so whoever waits for it isn't
    // left waiting.
    EXPECT_EQ(replies[1].first + replies[1].second, "") << "refused";
}
