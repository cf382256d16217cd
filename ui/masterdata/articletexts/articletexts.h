#pragma once
#include <QTextEdit>

#include "core/convert/marcado.h"
#include "core/window/editor.h"
#include "database/articles/textos.h"
#include "ui/masterdata/articlelist/articlelist.h"

// One text of an article, twice: as it is stored, in the scales' mark-up, and formatted. A change in one is a
// change in the other.
class FrmArtText : public Editor {
    Q_OBJECT
  public:
    FrmArtText();
    void load() override;

    // For the article editor: this text of this article, and no other. `holder` keeps that of an article
    // which isn't stored yet.
    void keepTo(const RegArticulo& article, TextoArticulo text, MemoBox* holder);

    TextoConFormato formattedText() const;

  signals:
    void closed();

  protected:
    void showEvent(QShowEvent* event) override;
    void unloading(CloseReason) override;

  private:
    QStringList entries() const override { return changes().values(); }
    QString recordName() const override;
    void storeEntries() override { store(); }
    void articleChanged();
    void chooseText(int index);
    QMap<TextoArticulo, QString> changes() const;
    void CargarTextosArticulo();
    void GuardarTextosArticulo();
    bool store();
    void showMarked();
    void showFormatted();
    void format(const std::function<void(QTextCharFormat&)>& change);
    void insertTag(const QString& tag);

    ArticleList articles{*this, [this] { articleChanged(); }};
    Label& name = label("LblInfo");
    Controls<CheckBox> choices = array<CheckBox>("ChkT", 1, 2);
    MemoBox& marked = get<MemoBox>("RTB");
    Button& saveButton = button("CmdGuardar");
    QTextEdit& formatted = get<QTextEdit>("RTB1");

    int CodigoActual = 0;
    TextoArticulo TextoElegido = TextoArticulo::Largo1;
    bool loaded = false;                   // a text that couldn't be read must not be stored over
    QString textAsRead;                    // the chosen one as it was read
    QMap<TextoArticulo, QString> written;  // what was changed in this article's texts and isn't stored yet
    bool refusesStore = false;             // once, when another article was given after the text
    MemoBox* unstored = nullptr;
};
