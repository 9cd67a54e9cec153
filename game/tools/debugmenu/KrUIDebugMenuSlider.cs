/*
 * Wraps a slider in a control that can be selected, so that a gamepad can move it. Build puts the
 * parts together and Begin ties the number to the slider. OnSelect subscribes to the right stick
 * and the D-pad; OnDeselect and OnDestroy let go of both. Stick, D-pad and keys all change
 * NormalizedValue, and the slider's Changed then rewrites the number.
 */
using System.Globalization;

namespace Kr.UI;

/// <summary>A slider that the gamepad moves while it is selected: the right stick runs along it, the D-pad takes one step.</summary>
public sealed class KrUIDebugMenuSlider : Selectable
{
    private const float StickStep = 0.005f;
    private const float SmallStep = 0.1f;

    public Slider slider = null!;
    public KrUIText sliderValueText = null!;

    private bool listens;

    public static KrUIDebugMenuSlider Build(Kit kit, Area at, float min, float max, Action<float>? changed)
    {
        Image plate = kit.Plate(at, Color.Clear, Kit.Corner, "Slider");
        Kit inside = kit.In(plate, at);
        // Cut off before the slider is built, which then fills the rest.
        Area number = at.CutRight(80, 12);
        var control = plate.Object.Add<KrUIDebugMenuSlider>();
        control.slider = inside.Slider<Slider>(at, min, max, min, changed);
        // The wrapper is what gets selected; the inner slider must not be a second stop beside it.
        control.slider.Navigation = Navigation.None;
        control.sliderValueText = inside.Label<KrUIText>(number, "", Lettering.Small, Palette.Text);
        control.Begin();
        ControlLook.On(control, null, default, shrinks: false);
        return control;
    }

    private void Begin()
    {
        // Nothing has changed yet, so the starting value is written by hand.
        sliderValueText.Content = slider.Value.ToString(CultureInfo.InvariantCulture);
        slider.Changed.Add(ShowValue);
    }

    /// <summary>
    /// The top of the range sets the decimals: with a Max of 1, 0.256 shows as 0.26; with 100, 25.6
    /// shows as 26.
    /// </summary>
    private void ShowValue(float value) =>
        sliderValueText.Content = value.ToString(slider.Max > 1 ? "F0" : "F2", CultureInfo.InvariantCulture);

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        // Should the control be selected twice in a row, this keeps each handler from being
        // attached twice.
        ClearListeners();
        StopDpad();
        if (!KrInputManager.Instance) return;
        KrInputManager.Instance.OnRightStick += OnRightStick;
        KrInputManager.Instance.OnDpadXTrigger += OnDpadX;
        listens = true;
    }

    public override void OnDeselect(UiEvent e)
    {
        base.OnDeselect(e);
        ClearListeners();
        StopDpad();
    }

    protected override void OnDestroy()
    {
        // A control can be destroyed while selected, and the input manager would go on calling it.
        ClearListeners();
        StopDpad();
        base.OnDestroy();
    }

    /// <summary>
    /// The stick counts in whole tenths: 0.57 becomes 5 and moves the slider by 0.025, while
    /// anything below 0.1 is dropped.
    /// </summary>
    internal void OnRightStick(Vector2 stick) => slider.NormalizedValue += MathF.Truncate(stick.X * 10) * StickStep;

    /// <summary>
    /// Above a Max of 1, a press moves 1 / Max of the track: 0.02 for 0 to 50, which is one unit
    /// when the range starts at 0. Smaller ranges move by a tenth.
    /// </summary>
    internal void OnDpadX(int direction) => slider.NormalizedValue += slider.Max > 1 ? direction / slider.Max : direction * SmallStep;

    /// <summary>Keys step like the D-pad. The D-pad itself is heard above: here it only must not lead away.</summary>
    public override void OnMove(MoveEvent e)
    {
        if (e.Direction is not (MoveDirection.Left or MoveDirection.Right))
        {
            base.OnMove(e);
            return;
        }
        // A gamepad's press also arrives through OnDpadXTrigger, and would count twice here. The
        // event is used up either way, so the selection stays.
        if (EventSystem.Device != UsedDevice.Gamepad) OnDpadX(e.Direction == MoveDirection.Right ? 1 : -1);
        e.Use();
    }

    /// <summary>Leaves the stick to others; the D-pad goes on moving the slider until something else is selected.</summary>
    public void ClearListeners()
    {
        if (KrInputManager.Instance) KrInputManager.Instance.OnRightStick -= OnRightStick;
    }

    private void StopDpad()
    {
        if (listens && KrInputManager.Instance) KrInputManager.Instance.OnDpadXTrigger -= OnDpadX;
        // Cleared even when the input manager is gone, so the flag never outlives the
        // subscription.
        listens = false;
    }
}
