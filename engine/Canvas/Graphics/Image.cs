using System.Numerics;

namespace Kr.Engine;

public enum ImageKind
{
    Simple,
    /// <summary>Corners keep their size, edges stretch along their side.</summary>
    NineParts,
    /// <summary>Only the part given by the fill amount is shown.</summary>
    Filled,
}

public enum FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 }

/// <summary>The side where a fill begins. A quarter turns about the corner that comes next clockwise.</summary>
public enum FillOrigin { Bottom, Left, Top, Right }

/// <summary>A sprite, or without one a plate of plain colour.</summary>
public partial class Image : Graphic, ILayoutElement
{
    private Sprite? sprite;
    private ImageKind kind;
    private FillMethod fillMethod = FillMethod.Horizontal;
    private FillOrigin fillOrigin = FillOrigin.Left;
    private bool preservesAspect, coversArea;
    private float fillAmount = 1, corner, outline;
    private Vector2 focus = new(0.5f);

    /// <summary>A sprite that takes a colour is drawn in the image's colour; another one is multiplied with it.</summary>
    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }

    public ImageKind Kind { get => kind; set => Set(ref kind, value); }

    public FillMethod FillMethod { get => fillMethod; set => Set(ref fillMethod, value); }

    public FillOrigin FillOrigin { get => fillOrigin; set => Set(ref fillOrigin, value); }

    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0, 1)); }

    /// <summary>Shows the whole sprite undistorted in the middle of the rectangle.</summary>
    public bool PreservesAspect { get => preservesAspect; set => Set(ref preservesAspect, value); }

    /// <summary>Fills the rectangle with an undistorted sprite and cuts off what does not fit.</summary>
    public bool CoversArea { get => coversArea; set => Set(ref coversArea, value); }

    /// <summary>The point of the sprite, from the upper left corner, that stays in sight when it is cut.</summary>
    public Vector2 Focus { get => focus; set => Set(ref focus, value); }

    /// <summary>Radius of the corners.</summary>
    public float Corner { get => corner; set => Set(ref corner, value); }

    /// <summary>Width of a line along the inside of the edge, drawn instead of the filled plate; 0 fills it.</summary>
    public float Outline { get => outline; set => Set(ref outline, value); }

    public float PreferredWidth => NativeSize.X;

    public float PreferredHeight => NativeSize.Y;

    private Vector2 NativeSize
    {
        get
        {
            if (sprite == null) return default;
            Canvas? canvas = UiRect.RootCanvas;
            return sprite.Size * (canvas ? canvas.ReferencePixelsPerUnit : 100) / sprite.PixelsPerUnit;
        }
    }
}
