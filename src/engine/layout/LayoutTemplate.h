#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/layout/LayoutError.h"

namespace engine {

class Node;
struct Markup;
struct SceneLoad;

/// A layout file (docs/layouts.md), from which any number of node trees can be built.
class LayoutTemplate {
public:
    /// Parses the XML; works without a running engine. `file` is the path for messages and for
    /// LayoutLibrary::UsedFiles. Throws LayoutError for malformed XML; all other errors are reported on instantiation.
    LayoutTemplate(std::string file, std::string_view xml);

    const std::string& File() const { return file; }
    /// The root's `name`, or else the file's name without folders and extension.
    const std::string& Name() const { return name; }

    /// Applies the shared pieces and styles in advance, so that the first tree is built faster. Throws LayoutError.
    void Prepare() const;
    /// Builds the tree as the last child of `parent`, or as a root of the current scene, and calls OnCreate and
    /// OnEnable of its components. Throws LayoutError, and then leaves no nodes behind.
    Node* Instantiate(Node* parent = nullptr) const;
    /// Builds the tree but leaves it dormant, so that it can be inspected, changed, cloned or woken.
    Node* InstantiateDormant(Node* parent = nullptr) const;
    /// Replaces the current scene within the next frames (Scene::Load). The new scene has this layout's name, and its
    /// roots are the children of the layout's root.
    std::shared_ptr<const SceneLoad> LoadAsScene() const;

private:
    std::string file;
    std::string name;
    std::shared_ptr<const Markup> source;
};

}  // namespace engine
