/*
 * Exposes the component's settings as properties and builds its text from ids, pieces and inserts;
 * each SetText ends by assigning one string to Content, whose setter applies the length limit and
 * capitals.
 */
using System.Globalization;
using Kr.Localization;

namespace Kr.UI;

// What the delivered game never uses.
public partial class KrUIText
{
    [Unused] public bool Uppercase => uppercase;

    [Unused] public bool HasAutoscroll => hasAutoScroll;

    [Unused] public KrUIAutoScrollContent? AutoScroll => autoScroll;

    [Unused] public int CharacterLimit => characterLimit;

    /// <summary>
    /// Setting it only stores the id; unlike SetLocaKey it neither switches the mode nor refreshes
    /// the shown text.
    /// </summary>
    [Unused] public KrText LocaKey { get => locaKey; set => locaKey = value; }

    [Unused] public KrText GetLocaKey() => locaKey;

    [Unused] public string text { get => Content; set => Content = value; }

    /// <summary>The text named like the value.</summary>
    [Unused] public void SetText(Enum value) => Content = KrTextManager.GetTranslation(value);

    /// <summary>Fills the text's places {0}, {1}, ...</summary>
    [Unused] public void SetText(string[] inserts, KrText locaKey) => Content = Fill(locaKey.Translate(), inserts);

    [Unused] public void SetText(params string[] texts) => Content = string.Concat(texts);

    [Unused] public void SetText(params KrText[] locaKeys) => Content = string.Concat(locaKeys.Translate());

    /// <summary>
    /// The texts are joined before filling, so {0} means the same insert in each of them.
    /// </summary>
    [Unused] public void SetText(string[] inserts, KrText[] locaKeys) => Content = Fill(string.Concat(locaKeys.Translate()), inserts);

    /// <summary>Text ids are translated; anything else stands for itself.</summary>
    [Unused] public void SetText(params object[] locaItems) => Content = Join(locaItems);

    [Unused] public void SetText(string[] inserts, object[] locaItems) => Content = Fill(Join(locaItems), inserts);

    /// <summary>
    /// A null item adds nothing.
    /// </summary>
    private static string Join(object[] items) => string.Concat(items.Select(static item => item is KrText key ? key.Translate() : item));

    /// <summary>
    /// Throws FormatException when the text names a place beyond the inserts, such as {1} with one
    /// insert; surplus inserts are ignored.
    /// </summary>
    private static string Fill(string text, string[] inserts) => string.Format(CultureInfo.CurrentCulture, text, inserts);
}
