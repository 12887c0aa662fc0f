#pragma once

namespace engine {

class Box;
class Element;

/// Whether the attribute `size` sets the box's size (Box) or has another meaning for the element (Own). `width` and
/// `height` always set the box's size.
enum class SizeAttribute { Box, Own };

/// The first step in building any interface element: adds its box and reads the attributes that all elements share.
Box* AddBox(Element& element, SizeAttribute size = SizeAttribute::Box);

}  // namespace engine
