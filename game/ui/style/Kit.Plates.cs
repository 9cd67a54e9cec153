namespace Kr.UI;

public readonly partial struct Kit
{
    /// <summary>A plate of plain colour.</summary>
    public Image Plate(Area at, Color color, float corner = Corner, string name = "Plate")
    {
        Image plate = Place<Image>(name, at);
        plate.Color = color;
        plate.Corner = corner;
        return plate;
    }

    /// <summary>A plate on the ground colour, and a kit for what stands on it.</summary>
    public Kit Card(Area at, string name = "Card") => In(Plate(at, Palette.Ground, name: name), at);

    public Image Outline(Area at, Color color, float width = 2, float corner = Corner)
    {
        Image line = Plate(at, color, corner, "Outline");
        line.Outline = width;
        line.IsPointerTarget = false;
        return line;
    }

    public Image Disc(float x, float y, float radius, Color color) => Plate(Area.Around(x, y, radius), color, radius, "Disc");

    /// <summary>Fills the place with a picture; what does not fit is cut off around the focus.</summary>
    public Image Picture(Sprite? sprite, Area at, float corner = 0, Vector2? focus = null)
    {
        Image picture = Place<Image>("Picture", at);
        picture.Sprite = sprite;
        picture.CoversArea = true;
        picture.Corner = corner;
        picture.Focus = focus ?? new(0.5f);
        return picture;
    }

    public Image Icon(string name, float x, float y, float size, Color color) => Icon(Icons.Find(name), x, y, size, color);

    public Image Icon(Sprite? sprite, float x, float y, float size, Color color)
    {
        Image icon = Place<Image>("Icon", Area.Around(x, y, size / 2));
        icon.Sprite = sprite;
        icon.Color = color;
        icon.PreservesAspect = true;
        icon.IsPointerTarget = false;
        return icon;
    }

    /// <summary>Something drawn by a method; the pen's area begins at (0, 0).</summary>
    public Drawing Draw(Area at, Action<Pen> draw, string name = "Drawing")
    {
        Drawing drawing = Place<Drawing>(name, at);
        drawing.Draw = draw;
        drawing.IsPointerTarget = false;
        return drawing;
    }

    /// <summary>A gradient from one colour to another, downwards or across.</summary>
    public Drawing Fade(Area at, Color first, Color last, bool across = false, float corner = 0) =>
        Draw(at, pen => pen.Fade(pen.Area, first, last, across, corner), "Fade");

    /// <summary>The shadow of something that lies above the rest. Add it before the thing itself.</summary>
    public Drawing Shadow(Area at, float height = 24, float corner = Corner)
    {
        Drawing shadow = Draw(at, pen => pen.Shadow(pen.Area, Color.Black.WithAlpha(0.59f), height, corner), "Shadow");
        shadow.Reach = height * 2.5f;
        return shadow;
    }

    /// <summary>
    /// The sign for natural ground on a section drawing: a line with slanted strokes below. Short under a title; the whole width where
    /// something stands on it.
    /// </summary>
    public GroundLine GroundLine(float x, float y, float width, float strokes = 60, float size = 1)
    {
        GroundLine line = Place<GroundLine>("Ground line", new(x, y, width, 16 * size));
        line.Color = Palette.Yellow;
        line.Strokes = strokes;
        line.Weight = size;
        line.IsPointerTarget = false;
        return line;
    }
}
