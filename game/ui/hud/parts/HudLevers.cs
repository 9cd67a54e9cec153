using static Kr.KrInputManager;
using static Kr.KrKeyboardInputBehaviour;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.UI;

/// <summary>Levers, steering wheel and pedals of the HUD.</summary>
internal static class HudLevers
{
    private const float Thickness = 88, Length = 352;

    private static readonly Color ground = Color.Black.WithAlpha(0.5f), line = Palette.Text.WithAlpha(0.7f);

    /// <summary>A lever that is pushed up and pulled down.</summary>
    public static KrUIVirtualSlider Lever(SceneObject corner, InputElement element, string axis, Vector2 at, string padUp,
        string padDown)
    {
        KrUIVirtualSlider lever = Track(corner, element, axis, at, new(Thickness, Length), SlideDirection.BottomToTop, out Kit kit);
        float middle = Thickness / 2;
        lever.iconFirst = kit.Icon("x64_Inputs_MoveForward", middle, 56, 48, Palette.Text);
        lever.iconLast = kit.Icon("x64_Inputs_MoveBackward", middle, Length - 56, 48, Palette.Text);
        lever.slider.Handle = Knob(kit, new(72, 60)).UiRect;
        KeyCap.Put(kit, middle, 0, KeysOf(axis).Positive, padUp);
        KeyCap.Put(kit, middle, Length, KeysOf(axis).Negative, padDown);
        return lever;
    }

    /// <summary>The lever of one track. Each of the keys that drive a car pushes it, too: two up, two down.</summary>
    public static KrUIVirtualSlider Track(SceneObject corner, InputElement element, string axis, Vector2 at, string padUp,
        string padDown)
    {
        const float Aside = KeyCap.Height / 2 + 2;
        KrUIVirtualSlider lever = Lever(corner, element, axis, at, padUp, padDown);
        Kit kit = Kit.In(lever.Object);
        float middle = Thickness / 2;
        var drive = KeysOf(InputData.AXIS_THROTTLE);
        var (right, left) = KeysOf(InputData.AXIS_STEER);
        bool isLeft = element == InputElement.Slider_TrackLeft;
        PutKey(-1, 0, drive.Positive);
        PutKey(1, 0, isLeft ? right : left);
        PutKey(-1, Length, drive.Negative);
        PutKey(1, Length, isLeft ? left : right);
        return lever;

        void PutKey(int side, float y, KeyCode key)
        {
            KeyCap cap = KeyCap.Put(kit, middle + side * Aside, y, key);
            cap.UiRect.Pivot = new(side < 0 ? 1 : 0, 0.5f); // the neighbour is in the way when it grows
            cap.UiRect.Cover(Area.Around(middle + side * Aside, y, KeyCap.Height / 2));
        }
    }

    /// <summary>A lever that is pushed to the side.</summary>
    public static KrUIVirtualSlider Across(SceneObject corner, InputElement element, string axis, Vector2 at)
    {
        KrUIVirtualSlider lever = Track(corner, element, axis, at, new(Length, Thickness), SlideDirection.LeftToRight, out Kit kit);
        float middle = Thickness / 2;
        lever.iconFirst = kit.Icon("x64_Inputs_RotateLeft", 50, middle, 48, Palette.Text);
        lever.iconLast = kit.Icon("x64_Inputs_RotateRight", Length - 50, middle, 48, Palette.Text);
        lever.slider.Handle = Knob(kit, new(60, 72)).UiRect;
        KeyCap.Put(kit, 50, 0, KeysOf(axis).Negative, "xbox_dpad_left");
        KeyCap.Put(kit, Length - 50, 0, KeysOf(axis).Positive, "xbox_dpad_right");
        return lever;
    }

    /// <summary>The steering wheel: it turns as it is pushed to the side.</summary>
    public static KrUIVirtualSlider Wheel(SceneObject corner, Vector2 at)
    {
        const float Width = 460, Height = 104;
        KrUIVirtualSlider wheel = Track(corner, InputElement.Slider_Steer, InputData.AXIS_STEER, at, new(Width, Height),
            SlideDirection.LeftToRight, out Kit kit);
        Image left = kit.Icon("x64_Inputs_RotateLeft", 52, Height / 2, 48, Palette.Text);
        Image right = kit.Icon("x64_Inputs_RotateRight", Width - 52, Height / 2, 48, Palette.Text);
        Image knob = Knob(kit, new(88, 88));
        Image icon = Kit.In(knob.Object).Icon("x64_Icons_SteeringWheel", 44, 44, 56, Palette.OnYellow);
        icon.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(56));
        wheel.slider.Handle = knob.UiRect;
        wheel.slider.Changed.Add(value =>
        {
            icon.UiRect.LocalRotation = Turn.Euler(0, 0, -70 * value);
            left.Color = value < -0.1f ? Palette.Yellow : Palette.Text;
            right.Color = value > 0.1f ? Palette.Yellow : Palette.Text;
        });
        KeyCap.Put(kit, 52, 0, KeysOf(InputData.AXIS_STEER).Negative, "xbox_stick_left");
        KeyCap.Put(kit, Width - 52, 0, KeysOf(InputData.AXIS_STEER).Positive);
        return wheel;
    }

    private static KrUIVirtualSlider Track(SceneObject corner, InputElement element, string axis, Vector2 at, Vector2 size,
        SlideDirection direction, out Kit kit)
    {
        SceneObject place = corner.AddChild(element.ToString());
        place.UiRect.Pin(Vector2.Zero, new(0.5f), at, size);
        var all = new Area(0, 0, size.X, size.Y);
        var inside = new Kit(place, all);
        float round = MathF.Min(size.X, size.Y) / 2;
        place.Add<Image>(i =>
        {
            i.Color = ground;
            i.Corner = round;
        });
        inside.Outline(all, line, 5, round);
        Slider slider = place.Add<Slider>(s =>
        {
            s.Min = -1;
            s.Max = 1;
            s.Direction = direction;
            s.Navigation = Navigation.None;
        });
        kit = inside;
        return place.Add<KrUIVirtualSlider>(s =>
        {
            s.inputElement = element;
            s.rTrans = place.UiRect;
            s.axisName = axis;
            s.slider = slider;
            s.highlightAnimationControl = HudParts.Attention(inside, all, round);
        });
    }

    /// <summary>Makes the knob that is dragged along a track.</summary>
    private static Image Knob(Kit kit, Vector2 size)
    {
        const float Rim = 8;
        bool isUpright = kit.Area.Height > kit.Area.Width;
        SceneObject way = kit.Place("Way", isUpright ? kit.Area.Inset(Rim, size.Y / 2 + Rim) : kit.Area.Inset(size.X / 2 + Rim, Rim));
        Image knob = way.AddChild<Image>("Knob");
        knob.Color = Palette.Text;
        knob.Corner = MathF.Min(size.X, size.Y) / 2;
        knob.IsPointerTarget = false;
        // As wide as the way, at the place along it that the slider gives it.
        if (isUpright) knob.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(0, size.Y));
        else knob.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(size.X, 0));
        return knob;
    }

    /// <summary>A round pedal or button that lights up while it is held.</summary>
    public static KrUIVirtualButton Pedal(SceneObject corner, InputElement element, Vector2 at, float radius, string icon, KeyCode key,
        string? padIcon, Action<KrUIVirtualButton> set)
    {
        SceneObject place = corner.AddChild(element.ToString());
        place.UiRect.Pin(Vector2.Zero, new(0.5f), at, new(2 * radius, 2 * radius));
        Area all = Area.Around(radius, radius, radius);
        var kit = new Kit(place, all);
        Image plate = place.Add<Image>(i =>
        {
            i.Color = ground;
            i.Corner = radius;
        });
        kit.Outline(all, line, 5, radius);
        Image image = kit.Icon(icon, radius, radius, radius, Palette.Text);
        KeyCap.Put(kit, radius, 2 * radius, key, padIcon);
        KrUIAnimationControlPointer press = place.Add<KrUIAnimationControlPointer>(a =>
        {
            a.duration = Motion.Press;
            a.defaultOnExit = false;
            a.colorAnimations =
            [
                new() { graphic = plate, highlightColor = Palette.Yellow, disabledColor = ground },
                new() { graphic = image, highlightColor = Palette.OnYellow, disabledColor = Palette.Disabled },
            ];
        });
        return place.Add<KrUIVirtualButton>(b =>
        {
            b.inputElement = element;
            b.rTrans = place.UiRect;
            b.imgButton = plate;
            b.imgIcon = image;
            b.aniControl = press;
            b.highlightAnimationControl = HudParts.Attention(kit, all, radius);
            set(b);
        });
    }
}
