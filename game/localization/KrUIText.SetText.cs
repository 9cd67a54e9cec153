using System.Globalization;
using Kr.Localization;

namespace Kr.UI;

// None of these changes the text id that the component follows.
public partial class KrUIText
{
    public void SetText(KrText locaKey) => Content = locaKey.Translate();

    /// <summary>The text named like the value.</summary>
    public void SetText(Enum value) => Content = KrTextManager.GetTranslation(value);

    /// <summary>Fills the text's places {0}, {1}, ...</summary>
    public void SetText(string[] inserts, KrText locaKey) => Content = Fill(locaKey.Translate(), inserts);

    public void SetText(params string[] texts) => Content = string.Concat(texts);

    public void SetText(params KrText[] locaKeys) => Content = string.Concat(locaKeys.Translate());

    public void SetText(string[] inserts, KrText[] locaKeys) => Content = Fill(string.Concat(locaKeys.Translate()), inserts);

    /// <summary>Text ids are translated; anything else stands for itself.</summary>
    public void SetText(params object[] locaItems) => Content = Join(locaItems);

    public void SetText(string[] inserts, object[] locaItems) => Content = Fill(Join(locaItems), inserts);

    private static string Join(object[] items) => string.Concat(items.Select(static item => item is KrText key ? key.Translate() : item));

    private static string Fill(string text, string[] inserts) => string.Format(CultureInfo.CurrentCulture, text, inserts);
}
