namespace Kr.Engine;

public enum TextAlign { Left, Center, Right }

public enum TextPlace { Top, Middle, Bottom }

public enum TextOverflow
{
    /// <summary>What does not fit is drawn all the same.</summary>
    Show,
    /// <summary>Words that do not fit give way to three dots.</summary>
    Dots,
    /// <summary>A line that is too long is seen through its rectangle as through a window, which <see cref="Text.Shift"/> moves.</summary>
    Scroll,
}

/// <summary>
/// Written text. Tags: &lt;b&gt;, &lt;color=#RRGGBB[AA]&gt;, &lt;size=n&gt; (or n%), each with its closing tag, and &lt;sprite
/// name="…"/&gt;.
/// </summary>
public partial class Text : Graphic, ILayoutElement
{
    private string content = "";
    private Font? font;
    private float size = 30, lineHeight, minSize = 10, maxSize = 100;
    private TextAlign align;
    private TextPlace place = TextPlace.Middle;
    private TextOverflow overflow;
    private bool wraps = true, isRich = true, isUpperCase, isAutoSized, isBalanced, boldColors;

    public virtual string Content { get => content; set => Change(ref content, value ?? ""); }

    public Font Font { get => font ??= Fonts.Regular; set => Change(ref font, value); }

    /// <summary>Size of the type in canvas units.</summary>
    public float Size { get => size; set => Change(ref size, value); }

    /// <summary>Distance of lines in canvas units at <see cref="Size"/>; 0 takes the font's own.</summary>
    public float LineHeight { get => lineHeight; set => Change(ref lineHeight, value); }

    public TextAlign Align { get => align; set => Change(ref align, value); }

    public TextPlace Place { get => place; set => Change(ref place, value); }

    public TextOverflow Overflow { get => overflow; set => Change(ref overflow, value); }

    /// <summary>Breaks lines at the rectangle's width.</summary>
    public bool Wraps { get => wraps; set => Change(ref wraps, value); }

    /// <summary>Lines of nearly equal length, so that no single word is left over.</summary>
    public bool IsBalanced { get => isBalanced; set => Change(ref isBalanced, value); }

    public bool IsRich { get => isRich; set => Change(ref isRich, value); }

    /// <summary>Words in a colour tag are set in bold too: coloured thin letters are hard to read.</summary>
    public bool BoldColors { get => boldColors; set => Change(ref boldColors, value); }

    public bool IsUpperCase { get => isUpperCase; set => Change(ref isUpperCase, value); }

    /// <summary>Takes the largest size from <see cref="MinSize"/> to <see cref="MaxSize"/> at which everything fits.</summary>
    public bool IsAutoSized { get => isAutoSized; set => Change(ref isAutoSized, value); }

    public float MinSize { get => minSize; set => Change(ref minSize, value); }

    public float MaxSize { get => maxSize; set => Change(ref maxSize, value); }
}
