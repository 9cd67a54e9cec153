namespace Kr.Engine;

internal enum PieceKind { Word, Space, Break, Picture }

/// <summary>A word, a space, a line break or a small picture of a text, with its own way of being set.</summary>
internal readonly record struct TextPiece(PieceKind Kind, string Text, int Start, Font Font, float Size, Color? Color,
    Sprite? Sprite = null)
{
    public const char SoftHyphen = '\u00ad';

    /// <summary>Height of a picture in the text as a share of the size.</summary>
    public const float PictureHeight = 1.2f;

    /// <summary>Width at a size of one unit.</summary>
    public float Width => Kind switch
    {
        PieceKind.Break => 0,
        PieceKind.Picture => Size * PictureHeight * (Sprite == null ? 1 : Sprite.Size.X / Sprite.Size.Y),
        _ => Size * ShapedText.Of(Text, Font).Width,
    };

    /// <summary>A Chinese or Japanese sign: lines may break before and behind it.</summary>
    public bool StandsAlone => Kind == PieceKind.Word && IsWholeWord(Text[0]);

    /// <summary>Behind a mark such as "。", and where the Japanese endings of a word are followed by the next word.</summary>
    public bool EndsPhraseBefore(TextPiece next) => Kind == PieceKind.Word
        && (TextParser.Marks.Contains(Text[^1]) || IsHiragana(Text[^1]) && !(next.Kind == PieceKind.Word && IsHiragana(next.Text[0])));

    private static bool IsHiragana(char c) => c is >= '\u3040' and <= '\u309f';

    public static bool IsWholeWord(char c) => c is >= '\u3040' and <= '\u30ff' or >= '\u4e00' and <= '\u9fff';

    /// <summary>Ends with a mark that never ends a line.</summary>
    public bool IsOpening => Kind == PieceKind.Word && TextParser.Opening.Contains(Text[^1]);

    /// <summary>Begins with a mark that never begins a line.</summary>
    public bool IsClosing => Kind == PieceKind.Word && TextParser.Closing.Contains(Text[0]);

    /// <summary>Stays with the amount before it.</summary>
    public bool IsCurrency => Kind == PieceKind.Word && Text[0] == ShapedText.Cedi;

    public bool CanBreak => Kind == PieceKind.Word && Text.Contains(SoftHyphen);
}
