// A banner that slides down from the screen's top edge, shows a text or any node for a while and slides
// back up. It lies over every page, and tells by events when it comes and goes.
#pragma once

#include "common/BaseUILayer.h"
#include "controls/ui/div.h"

namespace WhApp::Controls {

enum class MessageBoxType {
    HidesItself = 0,
    StaysUntilClosed = 1,  // with a close button
};

class MessageBox : public BaseUILayer {
public:
    static constexpr std::string_view message_box_on_show_event_id_format = "message_box_on_show_event_id_{0}";
    static constexpr std::string_view message_box_on_hide_event_id_format = "message_box_on_hide_event_id_{0}";
    static constexpr std::string_view message_box_background = "common/chrome/messagebox/background.png";
    static constexpr std::string_view message_box_close_button = "common/chrome/messagebox/close_button.png";

    static MessageBox* create(std::string_view showId, std::string_view hideId, MessageBoxType type);
    // With this content, on the running scene and shown.
    static MessageBox* create(Node* content, std::string_view showId, std::string_view hideId, MessageBoxType type);
    static MessageBox* showMessageBox(std::string_view text, std::string_view showId, std::string_view hideId,
                                      MessageBoxType type);
    static MessageBox* showMessageBoxWithExternalObject(Node* content, std::string_view showId, std::string_view hideId,
                                                        MessageBoxType type);
    static void loadMessageBoxToUI(MessageBox* box);  // onto the running scene, over everything
    static int getMessageBoxDurationInSeconds() { return 5; }

    MessageBox(std::string_view showId, std::string_view hideId, MessageBoxType type);
    bool init() override;
    void addMessage(std::string_view text);
    void addObject(Node* content);
    void show();
    void hide();
    void dispose();

private:
    void createMessageBoxContainer();
    void addCloseButton();
    Point restPosition() const;  // just above the visible area

    std::string showEvent_, hideEvent_;
    MessageBoxType type_;
    int contentHeight_ = 0;
    Size backgroundSize_;
    Ref<div> container_;
    bool isHiding_ = false;
};

}  // namespace WhApp::Controls
