#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/layout/LayoutError.h"

namespace engine {

class Node;
struct Markup;
struct SceneLoad;

/// A layout file (docs/layouts.md), from which any number of node trees are made.
class LayoutTemplate {
public:
    /// Reads the XML; needs no engine. `file` is the path that messages and the record of used layouts give.
    /// Throws LayoutError for XML that is not well formed; everything else is found on instantiation.
    LayoutTemplate(std::string file, std::string_view xml);

    const std::string& File() const { return file_; }
    /// The root's `name`, or else the file's name without folders and extension.
    const std::string& Name() const { return name_; }

    /// Works in the shared pieces now, a third of the work that the first tree is. Throws LayoutError.
    void Prepare() const;
    /// Builds the tree as the last child of `parent`, or as a root of the current scene, and runs its components'
    /// OnCreate and OnEnable. Throws LayoutError, leaving nothing behind.
    Node* Instantiate(Node* parent = nullptr) const;
    /// Builds the tree and leaves it dormant: it can be looked at, changed, cloned or woken.
    Node* InstantiateDormant(Node* parent = nullptr) const;
    /// Replaces the current scene over the next frames (Scene::Load) with one of this layout's name, whose roots are
    /// the children of the layout's root.
    std::shared_ptr<const SceneLoad> LoadAsScene() const;

private:
    std::string file_;
    std::string name_;
    std::shared_ptr<const Markup> source_;
};

}  // namespace engine
