#include "engine/gfx/ShaderText.h"

#include "engine/base/Errors.h"
#include "engine/base/Numbers.h"

#include <iterator>
#include <sstream>

namespace engine {

namespace {

// Splits at blanks, commas and brackets: "vec4(1, 1, 0, 1)" gives vec4 and four numbers.
std::vector<std::string> Words(std::string text) {
    for (char& c : text)
        if (c == ',' || c == '(' || c == ')' || c == ';')
            c = ' ';
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

// "uniform vec4 _Colour = vec4(1, 1, 1, 1);" notes the value and leaves plain GLSL.
std::string TakeDefault(const std::string& line, ValueTable& defaults) {
    std::size_t equals = line.find('='), comment = line.find("//");
    if (!line.starts_with("uniform ") || equals == std::string::npos || comment < equals)
        return line;
    std::vector<std::string> left = Words(line.substr(0, equals));
    std::vector<std::string> right = Words(line.substr(equals + 1, comment - equals - 1));
    if (left.size() < 3 || right.empty())
        return line;
    const std::string& name = left.back();
    const std::string& type = left[left.size() - 2];
    if (type == "sampler2D") {
        defaults.Set(name, Texture::White());
    } else if (type.starts_with("vec")) {
        float parts[4] = {};
        for (std::size_t i = 0; i < 4 && i + 1 < right.size(); ++i)
            parts[i] = ToFloat(right[i + 1]);
        defaults.Set(name, Vector4{parts[0], parts[1], parts[2], parts[3]});
    } else {
        defaults.Set(name, ToFloat(right[0]));
    }
    return line.substr(0, equals) + ";";
}

struct Reader {
    ShaderText result;
    const ShaderText::Include& include;
    std::string both;
    std::string* half = &both;
    int files = 0;

    Result<void> Read(std::string_view text, const std::string& file) {
        if (++files > 64)
            return Failure("files include each other without end");
        int fileNumber = files;
        std::istringstream lines{std::string(text)};
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number) {
            std::string where = Format("{0}:{1}: ", file, number);
            if (line.starts_with("#vertex")) {
                result.vertex = both;
                half = &result.vertex;
            } else if (line.starts_with("#fragment")) {
                result.fragment = both;
                half = &result.fragment;
            } else if (line.starts_with("#keywords")) {
                std::vector<std::string> words = Words(line.substr(0, line.find("//")));
                result.keywords.insert(result.keywords.end(), words.begin() + 1, words.end());
                if (result.keywords.size() > 64)
                    return Failure(where + "more than 64 keywords");
            } else if (line.starts_with("#state")) {
                std::vector<std::string> words = Words(line);
                if (words.size() < 3)
                    return Failure(where + "a state has a name and a number");
                result.defaults.Set(words[1], ToFloat(words[2]));
            } else if (line.starts_with("#include")) {
                std::size_t from = line.find('"'), to = line.rfind('"');
                if (from == to)
                    return Failure(where + "what to include stands in quotes");
                std::string name = line.substr(from + 1, to - from - 1);
                auto included = include(name);
                if (!included)
                    return Failure(where + included.error());
                if (auto read = Read(*included, name); !read)
                    return read;
                *half += Format("#line {0} {1}\n", number + 1, fileNumber);
                continue;
            } else {
                *half += TakeDefault(line, result.defaults);
            }
            *half += '\n';
            // Keeps the line numbers of messages right behind the part that both halves share.
            if (line.starts_with("#vertex") || line.starts_with("#fragment"))
                *half += Format("#line {0} {1}\n", number + 1, fileNumber);
        }
        return {};
    }
};

} // namespace

Result<ShaderText> ShaderText::Parse(std::string_view text, const Include& include) {
    Reader reader{.result = {}, .include = include, .both = "#line 1 1\n"};
    if (auto read = reader.Read(text, "shader"); !read)
        return Failure(read.error());
    if (reader.result.vertex.empty() || reader.result.fragment.empty())
        return Failure("\"#vertex\" or \"#fragment\" is missing");
    return reader.result;
}

std::string ShaderText::WithKeywords(const std::string& half,
                                     const std::vector<std::string>& keywords, std::uint64_t on) {
    std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
    for (std::size_t i = 0; i < keywords.size(); ++i)
        if (on >> i & 1)
            text += "#define " + keywords[i] + "\n";
    return text + half;
}

} // namespace engine
