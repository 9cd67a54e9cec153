namespace Kr.UI;

/// <summary>A row of equal icons of which the first ones are lit, for difficulty and stars.</summary>
public sealed class Rating : Graphic
{
    /// <summary>Distance from one icon to the next, as a share of an icon's size.</summary>
    private const float Step = 1.12f;

    private Sprite? icon;
    private int value;
    private int count = 5;

    public Sprite? Icon { get => icon; set => Set(ref icon, value); }

    /// <summary>The number of lit icons.</summary>
    public int Value { get => value; set => Set(ref this.value, value); }

    /// <summary>The number of all icons.</summary>
    public int Count { get => count; set => Set(ref count, value); }

    /// <summary>The width of a row of this many icons.</summary>
    public static float WidthOf(int count, float size) => size * (1 + (count - 1) * Step);

    protected override void OnPaint(Pen pen)
    {
        float size = pen.Area.Height;
        for (int i = 0; i < count; i++)
            pen.Icon(icon, size / 2 + i * size * Step, size / 2, size, i < value ? pen.Color : Palette.Edge);
    }
}
