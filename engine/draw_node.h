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
    float lineWidth() const { return lineWidth_; }
    void drawDot(Point center, float radius, Color4F color);
    void drawPoint(Point center, float size, Color4F color);              // a square
    void drawSegment(Point from, Point to, float radius, Color4F color);  // round ends, twice as thick as the radius
    void drawLine(Point from, Point to, Color4F color);                   // as wide as the line width
    void drawRect(Point corner, Point opposite, Color4F color);           // outline
    void drawSolidRect(Point corner, Point opposite, Color4F color);
    void drawCircle(Point center, float radius, Color4F color);  // outline
    void drawPolygon(const std::vector<Point>& points, Color4F fill, float borderWidth, Color4F border);
    void clear();

protected:
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    struct Vertex {
        Point at;
        Color4 color;  // premultiplied
    };
    float lineWidth_;
    std::vector<Vertex> triangles_;
};

}  // namespace engine
