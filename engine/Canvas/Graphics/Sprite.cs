using System.Numerics;
using SkiaSharp;

namespace Kr.Engine;

/// <summary>A picture for the interface: pixels, or a drawing that is sharp at every size.</summary>
public sealed class Sprite : EngineObject
{
    private readonly Action<Pen>? draw;
    private readonly Texture? texture;
    private readonly Rect part;
    private SKImage? image;
    private int imageVersion;

    private Sprite(string name, Vector2 size, Action<Pen>? draw, Texture? texture = null, Rect part = default, SKImage? image = null)
    {
        (Name, Size, this.draw, this.texture, this.part, this.image) = (name, size, draw, texture, part, image);
    }

    /// <summary>Width and height in picture pixels, or in the units of its drawing.</summary>
    public Vector2 Size { get; }

    /// <summary>Edges that keep their size when the sprite is drawn in nine parts.</summary>
    public Padding Border { get; init; }

    /// <summary>How many of its pixels make 100 canvas units.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>The whole texture, or a part of it in pixels from the lower left corner.</summary>
    public static Sprite FromTexture(Texture texture, Rect? part = null, Padding border = default, string name = "")
    {
        Rect region = part ?? new(0, 0, texture.Width, texture.Height);
        return new(name.Length > 0 ? name : texture.Name, region.Size, null, texture, region) { Border = border };
    }

    /// <summary>A PNG, JPEG or WebP picture; null and a log line when it cannot be read.</summary>
    public static Sprite? FromFile(string path)
    {
        // Decoded here, where loading may take its time, and not when it is first painted.
        using SKImage? encoded = File.Exists(path) ? SKImage.FromEncodedData(path) : null;
        SKImage? image = encoded?.ToRasterImage(true);
        if (image is null)
        {
            Log.Warning($"There is no readable picture \"{path}\".");
            return null;
        }
        return new(System.IO.Path.GetFileNameWithoutExtension(path), new(image.Width, image.Height), null, image: image);
    }

    /// <summary>A sprite that is drawn anew at each size. The pen's colour is the one asked for.</summary>
    public static Sprite Drawn(string name, float width, float height, Action<Pen> draw) => new(name, new(width, height), draw);

    /// <summary>A shape on a square grid, in the colour asked for.</summary>
    public static Sprite FromShape(string name, Shape shape, float grid) => Drawn(name, grid, grid, pen => pen.Shape(shape, pen.Color));

    /// <summary>Finds the small pictures that texts name in their sprite tags; set by the game.</summary>
    public static Func<string, Sprite?>? Library { get; set; }

    internal void Paint(Pen pen, Area area, Color color)
    {
        if (draw is null)
        {
            if (Pixels is { } pixels) pen.Picture(pixels, Region, area, color);
            return;
        }
        Area outerArea = pen.Area;
        Color outerColor = pen.Color;
        pen.Push();
        pen.Canvas.Translate(area.X, area.Y);
        pen.Canvas.Scale(area.Width / Size.X, area.Height / Size.Y);
        pen.Area = new(0, 0, Size.X, Size.Y);
        pen.Color = color;
        draw(pen);
        pen.Area = outerArea;
        pen.Color = outerColor;
        pen.Pop();
    }

    /// <summary>Pixels of the picture, or null for drawings.</summary>
    internal SKImage? Pixels
    {
        get
        {
            if (texture is null) return image;
            if (image is not null && imageVersion == texture.Version) return image;
            imageVersion = texture.Version;
            return image = TexturePixels.ToImage(texture);
        }
    }

    internal SKRect Region =>
        texture is null ? SKRect.Create(0, 0, Size.X, Size.Y) : SKRect.Create(part.X, texture.Height - part.YMax, part.Width, part.Height);

    internal bool IsDrawing => draw is not null;
}
