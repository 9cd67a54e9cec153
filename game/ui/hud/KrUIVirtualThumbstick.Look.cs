using Kr.Localization;

namespace Kr.UI;

// What the player sees of the stick.
public sealed partial class KrUIVirtualThumbstick
{
    /// <summary>The ring in which the thumb moves, and the thumb.</summary>
    public Image? background, thumbBackground;

    /// <summary>Lies below everything and is darker while the stick is touched.</summary>
    public Graphic? ground;
    public Color idleGround, touchedGround;

    public CanvasGroup? iconGroup;
    public Image? iconLeft, iconRight, iconTop, iconBottom;

    /// <summary>The marks for directions in which nothing can move now.</summary>
    public Image? highlightLeft, highlightRight, highlightTop, highlightBottom;

    /// <summary>The keys that do the same. They are seen while the stick is at rest.</summary>
    public Graphic? keyLeft, keyRight, keyTop, keyBottom;
    public CanvasGroup? restGroup;

    public Color inactiveColor = Color.White.WithAlpha(0.25f), activeColor = Color.White;
    public Color iconStartColor = Color.White.WithAlpha(0.25f), iconHoverColor = Color.White.WithAlpha(0.785f);

    /// <summary>How far an axis must be pushed for its icon to light up.</summary>
    public float iconHoverValue = 0.01f;

    /// <summary>The opacity of the icons while nobody touches the stick.</summary>
    public float iconRestAlpha;

    private float groundShown = 1;

    /// <summary>Shows only a share of the ground while nobody touches the stick.</summary>
    public void FadeGround(float share)
    {
        groundShown = share;
        if (ground) ground.Color = idleGround.WithAlpha(idleGround.A * share);
    }

    public void SetIconsActive(bool value)
    {
        if (background) background.Color = value ? activeColor : inactiveColor;
        if (ground) ground.Color = value ? touchedGround : idleGround.WithAlpha(idleGround.A * groundShown);
        if (thumbBackground && !mirrorInput) thumbBackground.Color = value ? activeColor : inactiveColor;
        if (iconGroup) iconGroup.Alpha = value ? 1 : iconRestAlpha;
        if (restGroup) restGroup.Alpha = value ? 0 : 1;
    }

    /// <summary>Lights up the icons that the stick points to, except where a direction is blocked.</summary>
    public void SimulateHover(Vector2 delta)
    {
        Light(iconTop, highlightTop, delta.Y > iconHoverValue);
        Light(iconRight, highlightRight, delta.X > iconHoverValue);
        Light(iconBottom, highlightBottom, delta.Y < -iconHoverValue);
        Light(iconLeft, highlightLeft, delta.X < -iconHoverValue);
    }

    private void Light(Image? icon, Image? marker, bool isPointedTo)
    {
        bool isBlocked = marker && marker.Object.ActiveSelf;
        Color color = isPointedTo && !isBlocked ? iconHoverColor : iconStartColor;
        if (icon) icon.Color = color;
        if (marker) marker.Color = color;
    }

    public void SetIcons(IconType horizontal, IconType vertical, bool swapIcons)
    {
        foreach (Graphic? key in (ReadOnlySpan<Graphic?>)[keyLeft, keyRight]) if (key) key.Object.SetActive(horizontal != IconType.None);
        foreach (Graphic? key in (ReadOnlySpan<Graphic?>)[keyTop, keyBottom]) if (key) key.Object.SetActive(vertical != IconType.None);
        if (help) help.Tell(new(NameOf(vertical), KrText.hud_UpDown), new(NameOf(horizontal), KrText.hud_LeftRight));
        Show(horizontal, iconLeft, iconRight);
        if (swapIcons) Show(vertical, iconBottom, iconTop);
        else Show(vertical, iconTop, iconBottom);
    }

    private void Show(IconType type, Image? first, Image? last)
    {
        bool isShown = type != IconType.None;
        if (first) first.Object.SetActive(isShown);
        if (last) last.Object.SetActive(isShown);
        if (!isShown) return;
        Sprite?[] icons = KrUIManager.GetVirtualInputIcons(type);
        if (first) first.Sprite = icons[0];
        if (last) last.Sprite = icons[1];
    }

    public void BlockAxis(string axisName, bool block)
    {
        BlockAxisPositive(axisName, block);
        BlockAxisNegative(axisName, block);
    }

    public void BlockAxisPositive(string axisName, bool block) =>
        Mark(axisName == verticalAxisName ? highlightTop : axisName == horizontalAxisName ? highlightRight : null, block);

    public void BlockAxisNegative(string axisName, bool block) =>
        Mark(axisName == verticalAxisName ? highlightBottom : axisName == horizontalAxisName ? highlightLeft : null, block);

    private static void Mark(Image? marker, bool block) { if (marker) marker.Object.SetActive(block); }
}
