// Lines and shapes, kept until cleared.
#pragma once

#include "engine/node.h"

#include <vector>

namespace engine {

class DrawNode : public Node {
public:
    static DrawNode* create(float lineWidth = 2);
    explicit DrawNode(float lineWidth = 2);
    ~DrawNode() override;

    void setLineWidth(float points) { lineWidth_ = points; }
    void drawDot(Point center, float radius, Color4F color);
    void drawPoint(Point center, float size, Color4F color);              // a square
    void drawSegment(Point from, Point to, float radius, Color4F color);  // round ends, twice the radius thick
    void drawLine(Point from, Point to, Color4F color);                   // as wide as the line width
    void drawRect(Point corner, Point opposite, Color4F color);           // outline
    void drawSolidRect(Point corner, Point opposite, Color4F color);
    // Convex. The border runs along the edge, half of it outside.
    void drawPolygon(const std::vector<Point>& points, Color4F fill, float borderWidth, Color4F border);
    void clear();

protected:
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    struct Corner {
        Point at;
        Color4 color;  // premultiplied
    };
    using Ring = std::vector<Point>;
    void fill(const Ring& ring, Color4 color);
    void band(const Ring& inner, Color4 innerColor, const Ring& outer, Color4 outerColor);
    void smoothFill(const Ring& ring, Color4 color);
    void smoothBand(const Ring& ring, float width, Color4 color);

    float lineWidth_;
    std::vector<Corner> corners_;  // four to a quad
};

}  // namespace engine
