using System.Globalization;

namespace Kr.Engine;

/// <summary>Cuts a text into words and spaces and follows its tags. What is no known tag is text.</summary>
internal ref struct TextParser(string text, Font font, float size, List<TextPiece> into)
{
    private readonly List<Color> colors = [];
    private readonly List<float> sizes = [];
    private int bold;

    /// <summary>Names in a colour are set in bold, since coloured thin letters are hard to read.</summary>
    public bool BoldColors;

    /// <summary>They end a phrase.</summary>
    public const string Marks = "、。，．！？：；…";

    /// <summary>Marks that never end a line, and those that never begin one.</summary>
    public const string Opening = "「『（【《〈“‘", Closing = "、。，．！？：；」』）】》〉”’…・ーぁぃぅぇぉっゃゅょァィゥェォッャュョ％";

    public void Run(bool isRich)
    {
        for (int at = 0; at < text.Length;)
        {
            if (isRich && text[at] == '<' && text.IndexOf('>', at) is var end and > 0 && TakeTag(text.AsSpan(at + 1, end - at - 1), at))
            {
                at = end + 1;
                continue;
            }
            int length = Length(at, isRich);
            PieceKind kind = text[at] switch { '\n' => PieceKind.Break, ' ' or '\t' => PieceKind.Space, _ => PieceKind.Word };
            if (text[at] != '\r') Add(kind, text.Substring(at, length), at);
            at += length;
        }
    }

    private readonly int Length(int start, bool isRich)
    {
        if (text[start] is '\n' or '\r' or ' ' or '\t') return 1;
        int at = start;
        // Chinese and Japanese lines may break after each sign, but not before a mark that closes, nor after one that opens.
        while (at < text.Length - 1 && Opening.Contains(text[at])) at++;
        if (isRich && at > start && text[at] == '<') return at - start;
        if (TextPiece.IsWholeWord(text[at]))
        {
            at++;
            while (at < text.Length && Closing.Contains(text[at])) at++;
            return at - start;
        }
        do at++;
        while (at < text.Length && text[at] is not ('\n' or '\r' or ' ' or '\t') && !(isRich && text[at] == '<')
            && !TextPiece.IsWholeWord(text[at]) && !Opening.Contains(text[at]));
        return at - start;
    }

    private readonly void Add(PieceKind kind, string piece, int start, Sprite? sprite = null)
    {
        bool isBold = bold > 0 || BoldColors && colors.Count > 0;
        into.Add(new(kind, piece, start, isBold ? font.Bold ?? font : font, sizes.Count > 0 ? sizes[^1] : 1,
            colors.Count > 0 ? colors[^1] : null, sprite));
    }

    private bool TakeTag(ReadOnlySpan<char> tag, int start)
    {
        switch (tag)
        {
            case "b": bold++; return true;
            case "/b": bold = Math.Max(0, bold - 1); return true;
            case "/color": Drop(colors); return true;
            case "/size": Drop(sizes); return true;
        }
        if (tag.StartsWith("color=") && ReadColor(tag[6..]) is { } color)
        {
            colors.Add(color);
            return true;
        }
        if (tag.StartsWith("size=") && ReadSize(tag[5..]) is > 0 and var share)
        {
            sizes.Add(share);
            return true;
        }
        if (!tag.StartsWith("sprite")) return false;
        string name = ReadName(tag);
        Add(PieceKind.Picture, "\ufffc", start, Sprite.Library?.Invoke(name));
        return true;
    }

    private static void Drop<T>(List<T> list) { if (list.Count > 0) list.RemoveAt(list.Count - 1); }

    private static Color? ReadColor(ReadOnlySpan<char> value)
    {
        value = value.Trim('"');
        if (value is "red") return Color.Hex(0xFF0000);
        if (value is "yellow") return Color.Hex(0xFFEB04);
        if (value.Length is not (7 or 9) || value[0] != '#'
            || !uint.TryParse(value[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits))
            return null;
        return value.Length == 7 ? Color.Hex(bits) : Color.Hex(bits >> 8, (bits & 255) / 255f);
    }

    /// <summary>Reads the size that a tag asks for, as a share of the text's own.</summary>
    private readonly float ReadSize(ReadOnlySpan<char> value)
    {
        bool isShare = value.EndsWith("%");
        return float.TryParse(isShare ? value[..^1] : value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number)
            ? isShare ? number / 100 : number / size
            : 0;
    }

    private static string ReadName(ReadOnlySpan<char> tag)
    {
        int at = tag.IndexOf("name=");
        return at < 0 ? "" : tag[(at + 5)..].Trim("\"/ ").ToString();
    }
}
