#pragma once

namespace engine {

class Box;
class Element;

/// Whether `size` is the box's, or means something else to the element (which still has `width` and `height`).
enum class SizeAttribute { Box, Own };

/// The first step of every interface element: adds its box and reads the attributes that they all share.
Box* AddBox(Element& element, SizeAttribute size = SizeAttribute::Box);

}  // namespace engine
