namespace Kr.UI;

/// <summary>Lets keys and gamepad step through a value outside the settings pages: a slider, or two arrows.</summary>
public sealed class KrUIControllerSettingsNavigationWrapper : Selectable, ISteppedControl
{
    public KrUIButton? decreaseButton, increaseButton;
    [Unused] public Slider? slider;
    public float stepSize = 1;

    /// <summary>True if a step past the slider's maximum starts again at its minimum.</summary>
    [Unused] public bool overFlow;

    public override void OnMove(MoveEvent e)
    {
        if (e.Direction is not (MoveDirection.Left or MoveDirection.Right))
        {
            base.OnMove(e);
            return;
        }
        if (IsInteractable) if (e.Direction == MoveDirection.Left) Decrease(); else Increase();
        e.Use();
    }

    public void Increase()
    {
        if (slider == null) Press(increaseButton);
        else if (overFlow && slider.Value + stepSize > slider.Max) slider.Value = slider.Min;
        else slider.Value += stepSize;
    }

    public void Decrease()
    {
        if (slider == null) Press(decreaseButton);
        else slider.Value -= stepSize;
    }

    private static void Press(KrUIButton? button)
    {
        if (button && button.IsActiveAndEnabled && button.IsInteractable && button.HasFunctionality) button.onClick.Invoke();
    }
}
