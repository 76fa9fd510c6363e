// WebForm: the fields of a POST in their order. With a file among them it is sent as multipart,
// otherwise URL-encoded.
#pragma once

#include "engine/base/Numbers.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

class WebForm {
public:
    struct Field {
        std::string name;
        std::string value; // of a file: its bytes, or where it lies
        std::string fileName;
        std::string contentType;
        bool isFile = false, isOnDisk = false;
    };

    template <class T>
    WebForm& Add(std::string_view name, const T& value) {
        fields_.push_back({std::string(name), ToText(value), {}, {}, false});
        return *this;
    }
    WebForm& AddFile(std::string_view name, std::string bytes, std::string_view fileName,
                     std::string_view contentType = "application/octet-stream") {
        fields_.push_back({std::string(name), std::move(bytes), std::string(fileName),
                           std::string(contentType), true});
        return *this;
    }

    // A large one, which is read while it is sent.
    WebForm& AddFileAt(std::string_view name, std::string path, std::string_view fileName,
                       std::string_view contentType) {
        AddFile(name, std::move(path), fileName, contentType);
        fields_.back().isOnDisk = true;
        return *this;
    }

    WebForm& Append(const WebForm& other) {
        fields_.insert(fields_.end(), other.fields_.begin(), other.fields_.end());
        return *this;
    }

    const std::vector<Field>& Fields() const { return fields_; }
    bool HasFile() const;
    std::string UrlEncoded() const; // "name=Lin&code=1%202"

private:
    std::vector<Field> fields_;
};

} // namespace engine
