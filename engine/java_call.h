template <class R, class... A>
R engine::java::callStatic(std::string_view, std::string_view, const A&...) {
    return R();
}
