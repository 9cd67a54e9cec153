/*
 * Builds the displays and controls for values: bars, rings, ratings, switches, sliders and
 * steppers. The displays are placed, coloured and given their value. The controls are added to a
 * plate or face, get their parts and their start value, and only then the caller's handler, so
 * building one does not report a change. Stepper and Setting share FillStepper for the arrows and
 * the label between them, and Amount is a Stepper over numbers with other icons.
 */
namespace Kr.UI;

public readonly partial struct Kit
{
    /// <summary>How much there is of something.</summary>
    public Bar Bar(Area at, float value, Color color, float? mark = null, Color? track = null)
    {
        Bar bar = Place<Bar>("Bar", at);
        bar.Color = color;
        bar.Mark = mark;
        bar.Track = track ?? Palette.Control;
        bar.IsPointerTarget = false;
        bar.Jump(value);
        return bar;
    }

    public RingBar Ring(float x, float y, float radius, float width, Color color, float value, Color? track = null)
    {
        RingBar ring = Place<RingBar>("Ring", Area.Around(x, y, radius));
        ring.Color = color;
        ring.Width = width;
        ring.Track = track ?? Palette.Control;
        ring.IsPointerTarget = false;
        ring.Value = value;
        return ring;
    }

    /// <summary>A row of icons of which the first ones are lit, beginning at x.</summary>
    public Rating Rating(float x, float middle, string icon, int value, int count, float size, Color color)
    {
        // The type is written with its namespace because the plain name means this method here.
        // The row is centred on the middle height.
        Rating rating = Place<Rating>("Rating", new(x, middle - size / 2, UI.Rating.WidthOf(count, size), size));
        rating.Icon = Icons.Find(icon);
        rating.Count = count;
        rating.Value = value;
        rating.Color = color;
        rating.IsPointerTarget = false;
        return rating;
    }

    public Toggle Switch(float x, float middle, bool on, Action<bool>? changed = null) => Switch<Toggle>(x, middle, on, changed);

    public T Switch<T>(float x, float middle, bool on, Action<bool>? changed = null) where T : Toggle, new()
    {
        SwitchFace face = Place<SwitchFace>("Switch", new(x, middle - 17, 64, 34));
        T toggle = face.Object.Add<T>(t => t.SetQuietly(on));
        // The face is a separate component that does not read the toggle. It is put in its first
        // state at once, and follows Shown with a transition from then on.
        face.Show(on, instant: true);
        toggle.Shown.Add(now => face.Show(now, instant: false));
        if (changed is not null) toggle.Changed.Add(changed);
        // Half the face's height of 34, which makes the ends round.
        ControlLook.On(toggle, null, default, shrinks: false).Corner = 17;
        return toggle;
    }

    /// <summary>The words beside a switch: a click on them flips it, too.</summary>
    public static T WordsOf<T>(Toggle toggle, T label) where T : Text
    {
        // Label turns pointer input off, so it has to be turned on again for the words to be
        // clicked.
        label.IsPointerTarget = true;
        label.Object.Add<SwitchWords>(words => words.Toggle = toggle);
        return label;
    }

    /// <summary>A value to be dragged, on a thin bar with a white knob.</summary>
    public Slider Slider(Area at, float min, float max, float value, Action<float>? changed = null, bool whole = false) =>
        Slider<Slider>(at, min, max, value, changed, whole);

    public T Slider<T>(Area at, float min, float max, float value, Action<float>? changed = null, bool whole = false)
        where T : Slider, new()
    {
        const float Knob = 36, Thickness = 12;
        Image room = Plate(at, Color.Clear, 0, "Slider"); // a finger need not hit the thin bar
        // Shorter than the place by one knob, so the knob stays inside at both ends: on a place
        // 336 wide the track runs from 18 to 318, and the knob reaches from 0 to 36 at the least
        // value and from 300 to 336 at the greatest.
        Area track = new(at.X + Knob / 2, at.MiddleY - Thickness / 2, at.Width - Knob, Thickness);
        Image ground = In(room, at).Plate(track, Palette.Control, Thickness / 2, "Track");
        Image fill = In(ground, track).Plate(track, Palette.Yellow, Thickness / 2, "Fill");
        Image knob = In(ground, track).Disc(track.X, track.MiddleY, Knob / 2, Palette.Text);
        fill.UiRect.Stretch();
        knob.UiRect.Pin(new(0, 0.5f), new(0.5f), Vector2.Zero, new(Knob, Knob - Thickness));
        // Range and whole numbers are set before the value, which has to be taken by these limits
        // and not by the defaults.
        T slider = room.Object.Add<T>(s =>
        {
            s.Min = min;
            s.Max = max;
            s.WholeNumbers = whole;
        });
        slider.Fill = fill.UiRect;
        slider.Handle = knob.UiRect;
        slider.SetQuietly(value);
        if (changed is not null) slider.Changed.Add(changed);
        ControlLook.On(slider, null, default, shrinks: false).With(fill, Tones.Of(Palette.Yellow)).With(knob, Tones.Of(Palette.Text));
        return slider;
    }

    /// <summary>One of several values between two arrows.</summary>
    public Stepper Stepper(Area at, IReadOnlyList<string> options, int index, Action<int>? changed = null) =>
        Stepper<Stepper>(at, options, index, changed);

    public T Stepper<T>(Area at, IReadOnlyList<string> options, int index, Action<int>? changed = null) where T : Stepper, new()
    {
        Image room = Plate(at, Color.Clear, Corner, "Stepper");
        T stepper = room.Object.Add<T>();
        // Must run before the look is made, since that reads stepper.Label, which is set in here.
        FillStepper(In(room, at), stepper, at, options, index, changed);
        ControlLook.On(stepper, null, default, shrinks: false).With(stepper.Label, Tones.Of(Palette.Text));
        return stepper;
    }

    /// <summary>
    /// Needs a stepper that is already on its object, and a kit whose area matches the plate. The
    /// area is a copy, so cutting it does not change the caller's.
    /// </summary>
    private static void FillStepper(Kit kit, Stepper stepper, Area at, IReadOnlyList<string> options, int index, Action<int>? changed)
    {
        // Both cuts shrink the place, and the label gets what remains between the arrows.
        Area previous = at.CutLeft(64), next = at.CutRight(64);
        stepper.Previous = kit.IconButton(previous, "x34_Icons_Arrow", () => stepper.Step(-1), turn: 180);
        stepper.Next = kit.IconButton(next, "x34_Icons_Arrow", () => stepper.Step(1));
        // Keeps the selection on the stepper as a whole, so that it does not stop at the single
        // arrows.
        stepper.Previous.Navigation = stepper.Next.Navigation = Navigation.None;
        stepper.Label = kit.Label(at.Inset(8, 0), "", Lettering.Strong, Palette.Text, TextAlign.Center);
        // Follows the label, in which the chosen option is shown, and precedes the handler, which
        // would otherwise be told of the first index.
        stepper.SetOptions(options, index);
        if (changed is not null) stepper.Changed.Add(changed);
    }

    /// <summary>A number between a minus and a plus, for instance how many pieces to buy.</summary>
    public Stepper Amount(Area at, int min, int max, int value, Action<int>? changed = null)
    {
        // The stepper counts from 0, the caller from min. With min 5 and value 8 the index is 3,
        // and a step up reports 5 + 4 = 9. The value should lie between min and max, as a smaller
        // one gives a negative index.
        Stepper stepper = Stepper(at, new Numbers(min, max), value - min, index => changed?.Invoke(min + index));
        SetIcon(stepper.Previous, "x50_Icons_Minus");
        SetIcon(stepper.Next, "x50_Icons_Plus");
        return stepper;

        // Finds the picture by the object name "Icon", which Kit.Icon gives; under another name
        // the lookup would fail.
        static void SetIcon(Button button, string icon) => button.Object.FindChild("Icon")!.Get<Image>()!.Sprite = Icons.Find(icon);
    }

    /// <summary>A line of settings: what it is on the left, its value between two arrows on the right. The whole row is selected.</summary>
    public Stepper Setting(Area row, string name, IReadOnlyList<string> options, int index, Action<int>? changed = null,
        float valueWidth = 588)
    {
        Image plate = Plate(row, Palette.Ground, name: name);
        // Sits on the row's own plate and not on one around the value, which makes the whole row
        // the control.
        Stepper stepper = plate.Object.Add<Stepper>();
        Kit inside = In(plate, row);
        // The second cut takes the value and a gap off the first area, so the order matters: a row
        // 1200 wide gives 1136, of which 588 go to the value, 24 to the gap and 524 to the name.
        Area place = row.Inset(32, 10), value = place.CutRight(valueWidth, 24);
        Text label = inside.Label(place, name, Lettering.Body, Palette.Text);
        FillStepper(inside, stepper, value, options, index, changed);
        ControlLook look = ControlLook.On(stepper, plate, new(Palette.Ground, Palette.Raised, Palette.Ground) { Focused = Palette.Raised },
            shrinks: false);
        look.FrameDistance = -2;
        look.Corner = Corner;
        look.With(label, Tones.Of(Palette.Text)).With(stepper.Label, Tones.Of(Palette.Text));
        return stepper;
    }
}
