// Templates: trees of nodes with their behaviours and values, written as readable files in
// content/templates. docs/templates.md tells how.
//
//   Ref<Node> frame = BuildTemplate("Common/UIMore", holder); // content/templates/Common/UIMore.yaml
#pragma once

#include "engine/base/Errors.h"
#include "engine/scene/Node.h"

#include <string_view>

namespace engine {

bool TemplateExists(std::string_view path);

// A new instance under `parent`, named as the file. None, with a line in the log, when there is no
// such template. Other mistakes in it are logged once, and the rest is built.
Ref<Node> BuildTemplate(std::string_view path, const Ref<Node>& parent = {});

// The same for one that lies elsewhere in content/, such as beside its model: "models/cars/bus".
Ref<Node> BuildTemplateFile(std::string_view path, const Ref<Node>& parent = {});

// Instances are copies of a first one that is kept. Without those, templates are read again where their
// files have changed. Not while one is being built.
void ForgetTemplates();

// Reads and checks it now, so that the first instance comes fast. The error holds a line for every
// mistake, such as "Common/UIMore.yaml:12: there is no icon \"chiar\"".
Result<void> LoadTemplate(std::string_view path);

// A scene is a template of content/scenes without a top node of its own: its nodes come to stand at
// the top of the current scene.
bool SceneFileExists(std::string_view name);
Result<void> BuildScene(std::string_view name); // the error lists the mistakes; the rest is built

// Nodes take the `sample` values of their template too. For pictures of templates; set it before the
// first one is built.
void ShowSamples(bool show);

} // namespace engine
