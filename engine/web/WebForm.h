// WebForm: the fields of a POST in their order. With a file among them it is sent as multipart,
// otherwise URL-encoded. Copies share the fields, which may be long.
#pragma once

#include "engine/base/Numbers.h"

#include <memory>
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
        return Add(Field{std::string(name), ToText(value), {}, {}, false});
    }
    WebForm& AddFile(std::string_view name, std::string bytes, std::string_view fileName,
                     std::string_view contentType = "application/octet-stream") {
        return Add(Field{std::string(name), std::move(bytes), std::string(fileName),
                         std::string(contentType), true});
    }

    // A large one, which is read while it is sent.
    WebForm& AddFileAt(std::string_view name, std::string path, std::string_view fileName,
                       std::string_view contentType) {
        return Add(Field{std::string(name), std::move(path), std::string(fileName),
                         std::string(contentType), true, true});
    }

    WebForm& Append(const WebForm& other) {
        fields_.insert(fields_.end(), other.fields_.begin(), other.fields_.end());
        return *this;
    }

    using FieldList = std::vector<std::shared_ptr<const Field>>;
    const FieldList& Fields() const { return fields_; }
    bool HasFile() const;
    std::string UrlEncoded() const; // "name=Lin&code=1%202"

private:
    WebForm& Add(Field field) {
        fields_.push_back(std::make_shared<const Field>(std::move(field)));
        return *this;
    }
    FieldList fields_;
};

} // namespace engine
