// Drafts of the model builder: what was built comes back as it stood, and older clients can read it.
#include "editor/modelbuilder/ModelDratfDataS.h"
#include "editor/modelbuilder/RTCBuilderModelCreaat.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/modelling/Shapes.h"
#include "scene/materials/SaveMaterialData.h"
#include "tests/World.h"

using engine::Material, engine::MeshRenderer, engine::ShapeKind;

namespace {

// Sends models through the whole way of a draft and back: SaveModelData turns the children of a
// node into text, Pack wraps it, Unpack opens it, and ResolveModelDratfData builds the models
// under another node. The other tests enter that way in the middle, with text that older clients
// must understand or with damaged data. The fixture needs no scene, just a parent node for the
// models and a builder component.
class ModelDraftsTest : public World {
protected:
    Ref<Node> Build(ShapeKind kind, Colour colour) {
        auto node = Create<Node>("model", models);
        auto renderer = node->Add<MeshRenderer>();
        renderer->SetMesh(MakeShape(kind));
        auto material = Create<Material>("stylised");
        material->SetColour("_BaseColor", colour);
        renderer->SetMaterials({material});
        return node;
    }

    Ref<Node> models = Create<Node>("Model_Parent");
    Ref<RTCBuilderModelCreaat> builder = Create<Node>()->Add<RTCBuilderModelCreaat>();
};

} // namespace

TEST_F(ModelDraftsTest, WhatWasBuiltComesBack) {
    // The third of a colour, like the long position below, has more digits than a short decimal
    // form keeps. The comparisons at the end are exact, so rounding in the text would show.
    auto cone = Build(ShapeKind::Cone, {1, 0.5f, 0.3333333f, 1});
    cone->SetPosition({1.23456789f, -2, 0});
    cone->SetAngles({0, 33, 12});
    cone->SetLocalScale({1, 2.5f, 1});
    auto mesh = cone->Get<MeshRenderer>()->GetMesh();
    const auto corners = mesh->Triangles();
    // Six corners are two triangles. They stay in part 0 and the rest move to part 1, so the draft
    // has to keep which triangle belongs to which part.
    mesh->SetTriangles(0, {corners.begin(), corners.begin() + 6});
    mesh->SetTriangles(1, {corners.begin() + 6, corners.end()});
    // One material for each of the two parts.
    cone->Get<MeshRenderer>()->SetMaterials(
        {cone->Get<MeshRenderer>()->GetMaterial(), Create<Material>("stylised")});
    // An inactive model must not reach the draft, which is why just one child is expected later.
    Build(ShapeKind::Cube, Colour::White)->SetActive(false); // deleted

    const std::string draft = ModelDratfDataS::Pack(builder->SaveModelData(models));
    EXPECT_TRUE(draft.starts_with("31/139/8/"));
    auto read = ModelDratfDataS::Unpack(draft);
    ASSERT_TRUE(read) << read.error();
    auto opened = Create<Node>("opened");
    builder->ResolveModelDratfData(opened, *read);
    ASSERT_EQ(opened->ChildCount(), 1);
    auto again = opened->Child(0);
    EXPECT_EQ(again->Position(), cone->Position());
    EXPECT_EQ(again->Rotation(), cone->Rotation());
    EXPECT_EQ(again->LocalScale(), cone->LocalScale());
    auto renderer = again->Get<MeshRenderer>();
    EXPECT_EQ(renderer->GetMesh()->Points(), mesh->Points());
    EXPECT_EQ(renderer->GetMesh()->Triangles(1), mesh->Triangles(1));
    EXPECT_EQ(renderer->GetMaterial(0)->GetColour("_BaseColor"), Colour(1, 0.5f, 0.3333333f, 1));
}

TEST_F(ModelDraftsTest, OlderClientsReadIt) {
    auto draft = Create<ModelDratfDataS>();
    auto segment = Create<ModelDratfSegment>();
    // 0.1f isn't exactly 0.1. Widened to a double it is 0.10000000149011612, and that is how it
    // has to be written; whole numbers get a `.0`.
    segment->position = {1, 0.1f, 0};
    segment->subMeshCount = 1;
    segment->triangles = {{0, 1, 2}};
    segment->matShader = {Create<MoxSaveMaterial::SaveMaterialData>()};
    segment->matShader[0]->_VertexColorEnable = "木😀";
    draft->modelDratfSegments = {segment};
    const std::string text = draft->Write();
    for (const char* part :
         {R"({"modelDratfSegments":[{"position":{"x":1.0,"y":0.10000000149011612,)",
          R"("subMeshCount":1,)", R"("triangles":[[0,1,2]])", R"("\u6728\ud83d\ude00")"})
        EXPECT_TRUE(text.contains(part)) << part << " in " << text;
}

TEST_F(ModelDraftsTest, DamagedOnesAreSurvived) {
    // Empty, too short, with a word for a number, and with a negative number: Unpack has to answer
    // with an error in each case, not with a half-read draft.
    for (const char* wrong : {"", "31/139/8", "31/x", "31/-1/300"})
        EXPECT_FALSE(ModelDratfDataS::Unpack(wrong)) << wrong;
    // Valid JSON with impossible contents: a segment that is null, and one with a single point, a
    // huge count of parts and triangles that name points 1 and -7.
    auto draft = engine::FromJson<ModelDratfDataS>(*Json::Parse(
        R"({"modelDratfSegments": [null, {"vertices": [{"x": 1}], "subMeshCount": 99999999,
                        "triangles": [[0, 1, -7]]}]})"));
    // Two messages for two segments. Neither may leave a node behind.
    ExpectError("damaged");
    ExpectError("damaged");
    builder->ResolveModelDratfData(models, draft);
    EXPECT_EQ(models->ChildCount(), 0);
}
