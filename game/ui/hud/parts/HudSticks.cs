using static Kr.UI.KrUIVirtualInput;

namespace Kr.UI;

/// <summary>The thumb sticks of the HUD.</summary>
internal static class HudSticks
{
    public const float Size = 412;

    private const float Middle = Size / 2, Travel = 100, Thumb = 50, Icons = Middle - 27, Keys = 108;

    private static readonly Color idleGround = Color.Black.WithAlpha(0.18f), touchedGround = Color.Black.WithAlpha(0.65f);

    public static KrUIVirtualThumbstick Build(SceneObject corner, InputElement element, Vector2 pivot, string horizontal, string vertical,
        string? padIcon)
    {
        var across = KrKeyboardInputBehaviour.KeysOf(horizontal);
        var along = KrKeyboardInputBehaviour.KeysOf(vertical);
        SceneObject place = corner.AddChild(element.ToString());
        place.UiRect.Pin(Vector2.Zero, pivot, Vector2.Zero, new(Size, Size));
        RoundPlate ground = place.Add<RoundPlate>();
        var all = new Area(0, 0, Size, Size);
        var kit = new Kit(place, all);
        Image ring = Circle(kit, Travel + Thumb + 2, 4, Palette.Text);
        Kit rest = kit.Group(all, "Keys"), icons = kit.Group(all, "Icons");
        Image thumb = kit.Disc(Middle, Middle, Thumb, Palette.Text);
        thumb.IsPointerTarget = false;
        thumb.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(2 * Thumb));
        Circle(kit.In(thumb, Area.Around(Middle, Middle, Thumb)), Thumb - 12, 3, Palette.Edge.WithAlpha(0.55f));
        SceneObject wrapper = place.AddChild("Wrapper");
        wrapper.UiRect.Stretch();
        return place.Add<KrUIVirtualThumbstick>(stick =>
        {
            stick.inputElement = element;
            stick.rTrans = place.UiRect;
            stick.wrapperRect = wrapper.UiRect;
            stick.horizontalAxisName = horizontal;
            stick.verticalAxisName = vertical;
            stick.movementRange = (int)Travel;
            stick.background = ring;
            stick.thumbBackground = thumb;
            stick.iconGroup = icons.Fader;
            stick.restGroup = rest.Fader;
            stick.ground = ground;
            stick.idleGround = idleGround;
            stick.touchedGround = touchedGround;
            stick.inactiveColor = Palette.Text.WithAlpha(0.7f);
            stick.iconStartColor = Palette.Text;
            stick.iconHoverColor = Palette.Yellow;
            stick.iconRestAlpha = 1;
            (stick.iconTop, stick.highlightTop, stick.keyTop) = AddDirection(icons, rest, 0, -1, along.Positive, padIcon);
            (stick.iconBottom, stick.highlightBottom, stick.keyBottom) = AddDirection(icons, rest, 0, 1, along.Negative);
            (stick.iconLeft, stick.highlightLeft, stick.keyLeft) = AddDirection(icons, rest, -1, 0, across.Negative);
            (stick.iconRight, stick.highlightRight, stick.keyRight) = AddDirection(icons, rest, 1, 0, across.Positive);
            stick.highlightAnimationControl = HudParts.Attention(kit, all, Middle);
        });
    }

    private static Image Circle(Kit kit, float radius, float width, Color color)
    {
        Image circle = kit.Plate(Area.Around(Middle, Middle, radius), color, radius, "Ring");
        circle.Outline = width;
        circle.IsPointerTarget = false;
        return circle;
    }

    /// <summary>Adds the icon of one direction, the stroke through it for when nothing can move that way, and its key.</summary>
    private static (Image Icon, Image Marker, KeyCap Key) AddDirection(Kit kit, Kit rest, int across, int down, KeyCode key,
        string? padIcon = null)
    {
        float x = Middle + across * Icons, y = Middle + down * Icons;
        Image icon = kit.Icon((Sprite?)null, x, y, 46, Palette.Text), marker = kit.Icon(HudParts.Stroke, x, y, 46, Palette.Text);
        marker.Object.SetActive(false);
        return (icon, marker, KeyCap.Put(rest, Middle + across * Keys, Middle + down * Keys, key, padIcon));
    }
}
