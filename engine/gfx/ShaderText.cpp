/*
 * Takes a shader file apart line by line. Lines with a directive fill the keywords, passes and
 * defaults; the others go to the text that `half_` points at: first the common part, then the
 * vertex or fragment half, each of which starts with a copy of the common part. "#line" marks go
 * in along the way, so that the compiler's messages name the lines of the files. WithKeywords
 * later completes a half for one set of keywords.
 */
#include "engine/gfx/ShaderText.h"

#include "engine/base/Errors.h"
#include "engine/base/Numbers.h"

#include <algorithm>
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
    // Only a line that begins with "uniform " in its first column is looked at, and an equals sign
    // within a comment doesn't count.
    if (!line.starts_with("uniform ") || equals == std::string::npos || comment < equals)
        return line;
    std::vector<std::string> left = Words(line.substr(0, equals));
    std::vector<std::string> right = Words(line.substr(equals + 1, comment - equals - 1));
    if (left.size() < 3 || right.empty())
        return line;
    const std::string& name = left.back();
    // Counted from the end, so a precision before the type does no harm: "uniform highp vec4
    // _Colour".
    const std::string& type = left[left.size() - 2];
    if (type == "sampler2D") {
        defaults.Set(name, right[0] == "clear" ? Texture::Clear() : Texture::White());
    } else if (type.starts_with("vec")) {
        float parts[4] = {};
        // Word 0 is the type's name, so the numbers start at 1. Parts not given stay 0: vec2(3, 4)
        // is kept as 3, 4, 0, 0.
        for (std::size_t i = 0; i < 4 && i + 1 < right.size(); ++i)
            parts[i] = ToFloat(right[i + 1]);
        defaults.Set(name, Vector4{parts[0], parts[1], parts[2], parts[3]});
    } else {
        defaults.Set(name, ToFloat(right[0]));
    }
    // GLSL ES allows no starting value for a uniform, so it is cut off, along with any comment
    // behind it.
    return line.substr(0, equals) + ";";
}

class Reader {
public:
    explicit Reader(const ShaderText::Include& include) : include_(include) {}

    // `file` is 0 for the shader itself; messages of the compiler name it before the line.
    Result<void> Read(std::string_view text, int file) {
        std::istringstream lines{std::string(text)};
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number)
            if (auto read = ReadLine(line, number, file); !read)
                return Failure(Format("line {0}: {1}", number, read.error()));
        return {};
    }

    ShaderText result;

private:
    Result<void> ReadLine(const std::string& line, int number, int file) {
        // Comments are cut off only for finding directives; other lines are passed on with theirs.
        std::vector<std::string> words = Words(line.substr(0, line.find("//")));
        std::string first = words.empty() ? "" : words[0];
        if (first == "#vertex" || first == "#fragment") {
            half_ = first == "#vertex" ? &result.vertex : &result.fragment;
            *half_ = Format("#line 1 0\n{0}#line {1} {2}\n", both_, number + 1, file);
            return {};
        }
        if (first == "#include" && words.size() == 2) {
            auto text = include_ ? include_(words[1]) : Failure("nothing can be included here");
            if (!text)
                return Failure(text.error());
            *half_ += Format("#line 1 {0}\n", ++files_);
            if (files_ > 16)
                return Failure("too many included files");
            if (auto read = Read(*text, files_); !read)
                return Failure(words[1] + ", " + read.error());
            *half_ += Format("#line {0} {1}\n", number + 1, file);
            return {};
        }
        // The directives from here on leave an empty line in the text, which keeps the compiler's
        // count in step with the file.
        if (first == "#keywords") {
            for (std::size_t i = 1; i < words.size(); ++i)
                AddKeyword(words[i]);
        } else if (first == "#pass") {
            // #pass NAME [if KEYWORD] [STATE NUMBER]...
            if (words.size() < 2 || words.size() % 2 == 1)
                return Failure("a pass has a name and pairs of words");
            ShaderPass pass{.name = words[1], .condition = {}, .states = {}};
            for (std::size_t i = 2; i + 1 < words.size(); i += 2)
                if (words[i] == "if")
                    pass.condition = words[i + 1];
                else
                    pass.states.Set(words[i], ToFloat(words[i + 1]));
            // The name becomes a keyword, so that the pass can be compiled as a variant of the
            // same text. The condition isn't added; it has to stand under "#keywords" to have a
            // bit.
            AddKeyword(pass.name);
            result.passes.push_back(std::move(pass));
        } else if (first == "#state") {
            if (words.size() != 3)
                return Failure("a state has a name and a number");
            result.defaults.Set(words[1], ToFloat(words[2]));
        } else {
            *half_ += TakeDefault(line, result.defaults);
        }
        *half_ += '\n';
        // Each keyword, names of passes included, needs a bit of its own in a 64-bit mask.
        if (result.keywords.size() > 64)
            return Failure("more than 64 keywords");
        return {};
    }

    void AddKeyword(const std::string& keyword) {
        // The first mention settles a keyword's place and so its bit; repeating it, say in an
        // included file, changes nothing.
        if (std::find(result.keywords.begin(), result.keywords.end(), keyword) ==
            result.keywords.end())
            result.keywords.push_back(keyword);
    }

    const ShaderText::Include& include_;
    std::string both_; // what stands above the halves belongs to each
    // Points into the Reader itself, so a Reader must not be copied or moved while it reads.
    std::string* half_ = &both_;
    int files_ = 0;
};

} // namespace

Result<ShaderText> ShaderText::Parse(std::string_view text, const Include& include) {
    Reader reader(include);
    if (auto read = reader.Read(text, 0); !read)
        return Failure(read.error());
    // A half that was begun holds at least its "#line" marks, so empty means that its directive
    // never came.
    if (reader.result.vertex.empty() || reader.result.fragment.empty())
        return Failure("\"#vertex\" or \"#fragment\" is missing");
    return std::move(reader.result);
}

std::string ShaderText::WithKeywords(const std::string& half,
                                     const std::vector<std::string>& keywords, std::uint64_t on) {
    // "#version" has to come before everything else, which is why it isn't in the files. The lines
    // added here don't shift the compiler's messages, as each half starts with a "#line" of its
    // own.
    std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
    for (std::size_t i = 0; i < keywords.size(); ++i)
        if (on >> i & 1)
            text += "#define " + keywords[i] + "\n";
    return text + half;
}

} // namespace engine
