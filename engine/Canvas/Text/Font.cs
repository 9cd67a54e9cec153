using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Kr.Engine;

/// <summary>One face of a family of type, such as its bold one.</summary>
public sealed class Font : EngineObject, IDisposable
{
    internal const float ShapingSize = 64;

    private readonly SKShaper shaper;

    /// <param name="stretch">Width of the letters as a share of their own.</param>
    internal Font(SKTypeface face, float stretch = 1)
    {
        Name = face.FamilyName;
        Face = face;
        shaper = new SKShaper(face);
        Skia = new SKFont(face, ShapingSize, stretch) { Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };
        CapHeight = Skia.Metrics.CapHeight > 0 ? Skia.Metrics.CapHeight / ShapingSize : 0.71f;
        LineHeight = Skia.Spacing / ShapingSize;
        IsBold = face.FontWeight >= (int)SKFontStyleWeight.SemiBold;
    }

    /// <summary>Fonts asked, in this order, for characters that this one lacks; after them any font of the system.</summary>
    public List<Font?> Fallbacks { get; } = [null];

    /// <summary>The first of them. Words that were written without it are written anew.</summary>
    public Font? Fallback
    {
        get => Fallbacks[0];
        set
        {
            if (ReferenceEquals(Fallbacks[0], value)) return;
            Fallbacks[0] = value;
            ShapedText.ForgetAll();
        }
    }

    /// <summary>The face that bold tags switch to.</summary>
    public Font? Bold { get; set; }

    /// <summary>Height of capital letters as a share of the size.</summary>
    public float CapHeight { get; }

    public bool IsBold { get; }

    /// <summary>Distance of lines as a share of the size.</summary>
    public float LineHeight { get; internal init; }

    internal SKTypeface Face { get; }

    internal SKFont Skia { get; }

    internal SKShaper.Result Shape(string text) => shaper.Shape(text, Skia);

    internal bool Has(int character) => Skia.ContainsGlyph(character);

    /// <summary>Takes the face out of memory. When it is wanted again, it is read again.</summary>
    public void Dispose()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        Fonts.Forget(this);
        ShapedText.ForgetAll();
        shaper.Dispose();
        Skia.Dispose();
        Face.Dispose();
    }
}
