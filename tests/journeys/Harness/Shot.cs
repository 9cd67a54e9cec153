using Kr.Engine;

namespace Journeys;

/// <summary>
/// A picture that was taken, to look at what it shows. Areas are pixels from the lower left corner, as <see cref="UiRect.OnScreen"/>
/// gives them for a control; <see cref="Part"/> gives them by shares of the picture.
/// </summary>
/// <param name="picture">What the player sees.</param>
/// <param name="world">The same without the interface; null when no world is shown.</param>
public sealed class Shot(Texture picture, Texture? world)
{
    /// <summary>
    /// Of all pixels, the most that may have one and the same colour: plain pages of the menus have much of it, a world hardly any.
    /// </summary>
    private const float MostOfOneColor = 0.97f, MostOfOneColorInWorld = 0.5f;

    /// <summary>Every so many pixels across and up, one is looked at.</summary>
    private const int Stride = 3;

    /// <summary>Of 255. Smaller differences are not seen.</summary>
    private const int LeastDifference = 12;

    private Rect Whole => new(0, 0, picture.Width, picture.Height);

    /// <summary>From 0 at the left and lower edge to 1 at the right and upper one.</summary>
    public Rect Part(float left, float bottom, float right, float top) =>
        new(left * picture.Width, bottom * picture.Height, (right - left) * picture.Width, (top - bottom) * picture.Height);

    /// <summary>The mean brightness of the world in an area, from 0 to 1.</summary>
    public float Brightness(Rect area)
    {
        Texture shown = world ?? picture;
        long sum = 0, count = 0;
        foreach (int at in PixelsIn(area))
        {
            sum += shown.Pixels[at] * 2 + shown.Pixels[at + 1] * 5 + shown.Pixels[at + 2];
            count++;
        }
        return count == 0 ? 0 : sum / (count * 8 * 255f);
    }

    /// <summary>The share of an area in which the interface covers or tints the world.</summary>
    public float Covered(Rect area) => world is null ? 1 : Difference(picture, world, area);

    /// <summary>The share of an area that looks different in another picture of the same size.</summary>
    public float Changed(Shot other, Rect area) => Difference(picture, other.Picture, area);

    private Texture Picture => picture;

    internal void Save(string path) => GameWindow.Save(picture, path);

    /// <summary>Says what is wrong with a picture that shows next to nothing; null for a sound one.</summary>
    internal string? FindFault()
    {
        if (world is not null && MostCommonColor(world) is > MostOfOneColorInWorld and var share)
            return $"the world is of one colour ({share:0%} of it)";
        return MostCommonColor(picture) is > MostOfOneColor and var all ? $"the picture is of one colour ({all:0%} of it)" : null;
    }

    private float MostCommonColor(Texture shown)
    {
        var counts = new Dictionary<int, int>();
        int most = 0, all = 0;
        foreach (int at in PixelsIn(Whole))
        {
            int color = shown.Pixels[at] << 16 | shown.Pixels[at + 1] << 8 | shown.Pixels[at + 2];
            int count = counts.GetValueOrDefault(color) + 1;
            counts[color] = count;
            most = Math.Max(most, count);
            all++;
        }
        return (float)most / all;
    }

    private float Difference(Texture one, Texture other, Rect area)
    {
        int different = 0, all = 0;
        foreach (int at in PixelsIn(area))
        {
            int difference = 0;
            for (int i = at; i < at + 3; i++) difference = Math.Max(difference, Math.Abs(one.Pixels[i] - other.Pixels[i]));
            if (difference >= LeastDifference) different++;
            all++;
        }
        return all == 0 ? 0 : (float)different / all;
    }

    /// <summary>Where the pixels of an area begin in the memory of a picture.</summary>
    private IEnumerable<int> PixelsIn(Rect area)
    {
        int right = Math.Min((int)area.XMax, picture.Width), top = Math.Min((int)area.YMax, picture.Height);
        for (int y = Math.Max(0, (int)area.Y); y < top; y += Stride)
            for (int x = Math.Max(0, (int)area.X); x < right; x += Stride)
                yield return (y * picture.Width + x) * 4;
    }
}
