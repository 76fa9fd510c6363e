// Content: the one door to what the client shows and plays: templates, models, materials, clips,
// pictures, icons, sounds, shaders, the theme, fonts, tables. Files go by their names below content/,
// and folders end with "/":
//
//   auto theme = Content::Read("theme/theme.yaml");
//   if (auto coin = Content::Find("pictures/goods/coin", {".png", ".jpg"}))
//       Decode(coin->Read());
//
// Whoever has a file first gives it: packages that an update brought, then what was installed with the
// client (in a checkout the plain files, as they are just now), then the bundles that are open. Names may
// come from anybody: none leads out of there. For the main thread alone.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Errors.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Somewhere that files come from.
class ContentSource {
public:
    explicit ContentSource(std::string identity) : identity_(std::move(identity)) {}
    virtual ~ContentSource() = default;

    virtual bool Has(const std::string& name) const = 0;
    virtual Result<std::string> Read(const std::string& name) const = 0;
    // The files of a folder and of those in it; "" for all.
    virtual std::vector<std::string> Names(const std::string& folder) const = 0;

    // The same for sources with the same files, so that nothing is loaded twice.
    const std::string& Identity() const { return identity_; }

private:
    std::string identity_;
};

class FolderSource final : public ContentSource {
public:
    explicit FolderSource(std::string path) : ContentSource(std::move(path)) {}
    bool Has(const std::string& name) const override;
    Result<std::string> Read(const std::string& name) const override;
    std::vector<std::string> Names(const std::string& folder) const override;
};

struct ContentFile {
    std::shared_ptr<const ContentSource> source;
    std::string name;

    Result<std::string> Read() const { return source->Read(name); }
    // Tells files apart, also those of one name. Remember what came of a file by this: the source may
    // hold much.
    std::string Id() const { return source->Identity() + "/" + name; }
};

class Content {
public:
    static Result<ContentFile> Find(std::string_view name);
    // With the first of the endings that there is.
    static Result<ContentFile> Find(std::string_view name,
                                    const std::vector<std::string_view>& endings);
    static bool Has(std::string_view name) { return Find(name).has_value(); }
    static Result<std::string> Read(std::string_view name);
    static void ReadLater(std::string name,
                          const Callback<Result<std::string>>& done); // in a later frame
    // The files of a folder and of those in it, in the order of their names.
    static std::vector<std::string> Names(const std::string& folder);

    // -- Sources -----------------------------------------------------------------------------------
    using Source = std::shared_ptr<const ContentSource>;
    enum class Place { BeforeInstalled, AfterInstalled };
    static void Add(const Source& source, Place place);
    static void Remove(const Source& source); // nothing when it isn't there

    // While one stands, this source comes first: a bundle's template finds the models beside it.
    class Prefer {
    public:
        explicit Prefer(Source source);
        ~Prefer();
        Prefer(const Prefer&) = delete;

    private:
        Source before_;
        int editionBefore_, edition_;
    };

    // Another number whenever a name may lead to another file than before, and the same again after a Prefer. For
    // those who remember what they found.
    static int Edition();
};

} // namespace engine
