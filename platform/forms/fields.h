#pragma once
#include "platform/forms/array.h"
#include "platform/forms/controls.h"

// Ties boxes to the members of a record that lives as long as the window:
//
//   fields.bind(name, cliente.nom_cli);
//
// If the user leaves a box as it was shown, its member keeps exactly the value that it had, even one that the
// box can't show (a port that is not in the list, a third decimal). Checks and send flags are the business of
// the services.
class Fields {
  public:
    // Whatever has text() and setText().
    template <class B>
    void bind(B& box, QString& member) {
        bind(box, member, same, same);
    }
    // Without the blanks at its end: imports store some texts with those of their column, which would fill
    // the box.
    void bindText(TextBox& box, QString& member);
    // Its leading whole number.
    void bind(TextBox& box, int& member);
    // The same, or the entry's position where the list can't be edited.
    void bind(ComboBox& list, int& member);
    // With the regional decimal sign; "," and "." are both read. -1: as many decimals as it has.
    void bind(TextBox& box, double& member, int decimals = -1);
    void bind(CheckBox& box, bool& member);
    void bind(const Controls<OptionButton>& options, int& member);  // the chosen index
    // Any other way between a member and the text of its box.
    template <class B, class T, class Show, class Read>
    void bind(B& box, T& member, Show toText, Read fromText) {
        add({&box, [&box] { return box.text(); }, [&box](const QString& text) { box.setText(text); }}, member,
            toText, fromText);
    }

    void show();   // the record into the boxes, in the order of binding
    void read();   // and back
    void renew();  // the record was read again: boxes that the user has left alone stand for its new values
    QStringList texts() const;             // what the boxes hold
    void enter(const QStringList& texts);  // these, as if the user had

    bool changed(const QWidget& box) const;  // since show()

  private:
    struct Box {
        const QWidget* widget;
        std::function<QString()> get;
        std::function<void(const QString&)> set;
    };
    struct Field {
        Box box;
        std::function<QString()> take;             // the member as a text; keeps its value
        std::function<void(const QString&)> give;  // a text into the member
        std::function<void()> restore;             // the value that was kept
        std::optional<QString> shown = {};
        bool changed() const { return shown != box.get(); }
    };

    static QString same(const QString& text) { return text; }

    template <class T, class Show, class Read>
    void add(Box box, T& member, Show toText, Read fromText) {
        const auto kept = std::make_shared<T>();
        fields.push_back({std::move(box), [&member, kept, toText] { return QString(toText(*kept = member)); },
                          [&member, fromText](const QString& text) { member = fromText(text); },
                          [&member, kept] { member = *kept; }});
    }

    std::vector<Field> fields;
};
