namespace Kr.Engine;

/// <summary>
/// A piece of a page or drawing: x to the right and y downwards from the upper left corner.
/// Pages are laid out by cutting pieces off an area, as from a sheet of steel.
/// </summary>
public record struct Area(float X, float Y, float Width, float Height)
{
    public readonly float Right => X + Width;

    public readonly float Bottom => Y + Height;

    public readonly float MiddleX => X + Width / 2;

    public readonly float MiddleY => Y + Height / 2;

    public Area CutTop(float height, float gap = 0)
    {
        Area piece = this with { Height = height };
        Y = Y + height + gap;
        Height = Height - height - gap;
        return piece;
    }

    public Area CutBottom(float height, float gap = 0)
    {
        Area piece = this with { Y = Bottom - height, Height = height };
        Height -= height + gap;
        return piece;
    }

    public Area CutLeft(float width, float gap = 0)
    {
        Area piece = this with { Width = width };
        X = X + width + gap;
        Width = Width - width - gap;
        return piece;
    }

    public Area CutRight(float width, float gap = 0)
    {
        Area piece = this with { X = Right - width, Width = width };
        Width -= width + gap;
        return piece;
    }

    public readonly Area Inset(float across, float down) => new(X + across, Y + down, Width - 2 * across, Height - 2 * down);

    public readonly Area Inset(float all) => Inset(all, all);

    public readonly Area Below(float y) => this with { Y = y, Height = Bottom - y };

    public readonly Area Above(float y) => this with { Height = y - Y };

    /// <summary>An area of this size in the middle of this one.</summary>
    public readonly Area Center(float width, float height) => new(MiddleX - width / 2, MiddleY - height / 2, width, height);

    /// <summary>Cuts it into equal columns, from left to right.</summary>
    public readonly Area[] Columns(int count, float gap)
    {
        var columns = new Area[count];
        float width = (Width - gap * (count - 1)) / count;
        for (int i = 0; i < count; i++) columns[i] = this with { X = X + i * (width + gap), Width = width };
        return columns;
    }

    /// <summary>The square around a circle.</summary>
    public static Area Around(float x, float y, float radius) => new(x - radius, y - radius, 2 * radius, 2 * radius);
}
