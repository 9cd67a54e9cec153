using Kr.Localization;

namespace Kr.UI;

public readonly partial struct Kit
{
    private static readonly Lettering TightLines = new(26, FontWeight.Regular, 30);

    /// <summary>
    /// One line, in the middle of the place's height. A text too long is set smaller, but not below the smallest size; then it scrolls.
    /// </summary>
    public Text Label(Area at, string text, Lettering type, Color color, TextAlign align = TextAlign.Left) =>
        Label<Text>(at, text, type, color, align);

    public T Label<T>(Area at, string text, Lettering type, Color color, TextAlign align = TextAlign.Left) where T : Text, new()
    {
        T label = Place<T>("Label", at);
        type.ApplyTo(label);
        label.Content = text;
        label.Color = color;
        label.Align = align;
        label.Wraps = false;
        label.IsPointerTarget = false;
        Shrinks(label);
        return label;
    }

    /// <summary>One line that follows the player's language.</summary>
    public KrUIText Label(Area at, KrText text, Lettering type, Color color, TextAlign align = TextAlign.Left)
    {
        KrUIText label = Label<KrUIText>(at, "", type, color, align);
        label.SetLocaKey(text);
        return label;
    }

    internal static void Shrinks(Text label)
    {
        label.Overflow = TextOverflow.Scroll;
        label.IsAutoSized = true;
        label.MaxSize = label.Size;
        label.MinSize = MathF.Max(MathF.Min(label.Size, Lettering.Small.Size), label.Size * 0.8f);
    }

    /// <summary>
    /// Running text from the top of the place. Names in a colour tag are bold; no single word is left over on the last line.
    /// </summary>
    public Text Paragraph(Area at, string text, Lettering type, Color color, TextAlign align = TextAlign.Left) =>
        Paragraph<Text>(at, text, type, color, align);

    public T Paragraph<T>(Area at, string text, Lettering type, Color color, TextAlign align = TextAlign.Left) where T : Text, new()
    {
        T paragraph = Place<T>("Paragraph", at);
        type.ApplyTo(paragraph);
        paragraph.Color = color;
        paragraph.Align = align;
        paragraph.Place = TextPlace.Top;
        paragraph.IsPointerTarget = false;
        paragraph.IsBalanced = true;
        paragraph.BoldColors = true;
        paragraph.Content = text;
        return paragraph;
    }

    /// <summary>Sets a text that will not change, and cuts off just the height that it needs.</summary>
    public Text Paragraph(ref Area from, string text, Lettering type, Color color, TextAlign align = TextAlign.Left, float gap = 0)
    {
        Text paragraph = Paragraph(from, text, type, color, align);
        Area place = from.CutTop(paragraph.PreferredHeight, gap);
        paragraph.UiRect.Cover(place with { X = place.X - Area.X, Y = place.Y - Area.Y });
        return paragraph;
    }

    /// <summary>A label that takes two small lines when one has no room for it.</summary>
    public Text LabelOrLines(Area at, string text, Lettering type, Color color)
    {
        if (Lettering.Small.Measure(WithoutTags(text)) <= at.Width) return Label(at, text, type, color);
        Text lines = Paragraph(at, text, TightLines, color);
        lines.Place = TextPlace.Middle;
        return lines;
    }

    private static string WithoutTags(string text)
    {
        while (text.IndexOf('<') is >= 0 and int start && text.IndexOf('>', start) is > 0 and int end)
            text = text.Remove(start, end - start + 1);
        return text;
    }

    /// <summary>An icon with a value beside it.</summary>
    public Text Fact(float x, float middle, string icon, string text, Color? iconColor = null, Lettering? type = null, Color? color = null,
        float room = 900)
    {
        Icon(icon, x + 18, middle, 36, iconColor ?? Palette.SoftText);
        return Label(new(x + 48, middle - 20, room - 48, 40), text, type ?? Lettering.Strong, color ?? Palette.Text);
    }
}
