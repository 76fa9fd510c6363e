#include "engine/files/Files.h"
#include "engine/gfx/Shader.h"
#include "tests/gfx/Drawing.h"

using namespace engine;

// With no keyword, with each of them and with all that a picture may need at once. What doesn't
// compile is an error in the log.
TEST_F(Drawing, EveryShaderCompiles) {
    int shaders = 0;
    for (const std::string& file : Files::Walk(Files::ContentFolder() + "/shaders")) {
        std::string text = Files::Read(Files::ContentFolder() + "/shaders/" + file).value_or("");
        if (!file.ends_with(".glsl") ||
            (!text.contains("\n#fragment") && !text.contains("\n#include surface")))
            continue; // a part that others include
        ++shaders;
        auto shader = Shader::Find(file.substr(0, file.size() - 5));
        ASSERT_TRUE(shader) << file;
        EXPECT_TRUE(shader->Program()) << file;
        for (const std::string& keyword : shader->Keywords())
            EXPECT_TRUE(shader->Program(shader->KeywordBit(keyword))) << file << ", " << keyword;
        std::uint64_t most = 0;
        for (std::string_view keyword :
             {"SKINNED", "SHADOWS", "SOFT", "SUNS", "LAMPS", "LAMP_SHADOWS", "LIGHT_MAP",
              "FINISHED", "GRADED", "_EMISSION", "_NORMALMAP", "_WEAVE", "WEAVES"})
            most |= shader->KeywordBit(keyword);
        EXPECT_TRUE(shader->Program(most)) << file;
    }
    EXPECT_GT(shaders, 10);
}
