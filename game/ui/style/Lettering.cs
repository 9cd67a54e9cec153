namespace Kr.UI;

/// <summary>One way to set text: size and line height in canvas units.</summary>
public readonly record struct Lettering(float Size, FontWeight Weight, float Line)
{
    public static readonly Lettering Figure = new(116, FontWeight.Light, 112);   // speed, big sums
    public static readonly Lettering Display = new(84, FontWeight.Bold, 88);     // names of results
    public static readonly Lettering Title = new(56, FontWeight.Bold, 64);       // one on each screen
    public static readonly Lettering Heading = new(38, FontWeight.Bold, 44);     // cards, windows
    public static readonly Lettering Body = new(30, FontWeight.Regular, 40);
    public static readonly Lettering Strong = new(30, FontWeight.Bold, 40);      // buttons, values
    public static readonly Lettering Small = new(26, FontWeight.Regular, 34);    // the smallest there is: 17 pixels on a 720-line screen
    public static readonly Lettering SmallStrong = new(26, FontWeight.Bold, 34);

    public Font Font => Weight switch { FontWeight.Bold => Fonts.Bold, FontWeight.Light => Fonts.Light, _ => Fonts.Regular };

    /// <summary>Width of one line of plain text.</summary>
    public float Measure(string text) => Pen.Measure(text, Font, Size);

    public void ApplyTo(Text text)
    {
        text.Font = Font;
        text.Size = Size;
        text.LineHeight = Line;
    }
}
