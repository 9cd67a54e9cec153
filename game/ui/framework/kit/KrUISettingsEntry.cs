using Kr.Localization;

namespace Kr.UI;

/// <summary>
/// A row of settings: a name, a value, and the controls that change it. It keeps no setting itself: its owner says where the value comes
/// from and what happens when the player changes it.
/// </summary>
public sealed partial class KrUISettingsEntry : Selectable, ISubmitHook, ISteppedControl
{
    /// <summary>Steps through a list; a slider with fine steps; a single button.</summary>
    public enum Mode { Button = 0, Slider = 1, SingleButton = 2 }

    /// <summary>May also say which arrows can be used now, for values that end where the device does.</summary>
    public delegate void CustomValueChangedCallback(int index, ref bool down, ref bool up);

    private CustomValueChangedCallback? customValidate;
    private Action<int>? valueCallback;
    private Func<int>? valueSourceCallback;
    private Action? singleButtonCallback;
    private string[]? values;
    private KrText[]? locaKeys;
    private KrText infoTextHeader, infoText;
    private Mode mode;
    private int index, stepSize;
    private bool up, down, switchButtons, isBlocked, blockCallback;

    public event Action<KrUISettingsEntry>? OnSelected, OnSubmited, OnDeselected;

    /// <summary>The value's place in the list. Setting it tells the owner.</summary>
    public int Index
    {
        get => index;
        set
        {
            index = value;
            ChangeIndex();
        }
    }

    /// <summary>There is more to say than the row's name.</summary>
    public bool HasInfo => infoText != KrText.Undefined;

    public bool HasButton => mode == Mode.SingleButton;

    /// <summary>False for something that can only be read.</summary>
    public bool HasValues => mode == Mode.Slider || mode == Mode.Button && Count > 1;

    bool ISteppedControl.IsStepped => HasValues;

    private int Count => locaKeys?.Length ?? values?.Length ?? 0;

    private void ChangeIndex()
    {
        Validate();
        if (customValidate is not null) customValidate(index, ref down, ref up);
        else if (!blockCallback) valueCallback?.Invoke(index);
        if (!blockCallback) textField.Content = TextOf(index);
        ApplyArrows();
    }

    private string TextOf(int at) => locaKeys is null ? values![at] : locaKeys[at].Translate();

    private void Validate()
    {
        if (mode == Mode.SingleButton) return;
        var (canGoDown, canGoUp) = mode == Mode.Slider
            ? (slider.Value > slider.Min, slider.Value < slider.Max)
            : (index > 0, index < Count - 1);
        (down, up) = switchButtons && mode == Mode.Button ? (canGoUp, canGoDown) : (canGoDown, canGoUp);
    }

    private void ApplyArrows()
    {
        decreaseButton.SetEnabled(down && !isBlocked);
        increaseButton.SetEnabled(up && !isBlocked);
    }

    private void Step(int by)
    {
        if (switchButtons) by = -by;
        if (mode == Mode.Slider) slider.Value += by * stepSize; // the slider tells the rest
        else if (mode == Mode.Button && index + by >= 0 && index + by < Count) Index = index + by;
    }

    private void OnSliderChanged(float value)
    {
        sliderField.Content = ((int)value).ToString(System.Globalization.CultureInfo.CurrentCulture);
        if (!blockCallback) valueCallback?.Invoke((int)value);
        Validate();
        ApplyArrows();
    }

    /// <summary>The arrows change places: the left one leads to the end of the list.</summary>
    public KrUISettingsEntry SwitchButtons()
    {
        switchButtons = true;
        Validate();
        ApplyArrows();
        return this;
    }

    /// <summary>The setting is fixed for now.</summary>
    public void Block() => SetBlocked(true);

    public void UnBlock() => SetBlocked(false);

    private void SetBlocked(bool blocked)
    {
        isBlocked = blocked;
        if (mode == Mode.SingleButton) singleButton.SetEnabled(!blocked);
        if (mode == Mode.Slider) slider.Interactable = !blocked;
        if (mode == Mode.Button) textField.Content = TextOf(blocked ? 0 : index);
        look.IsFaint = blocked;
        Validate();
        ApplyArrows();
    }

    /// <summary>The setting was changed elsewhere.</summary>
    public void ReadSourceValue()
    {
        if (mode == Mode.SingleButton || valueSourceCallback is null) return;
        blockCallback = true;
        if (mode == Mode.Slider) slider.Value = valueSourceCallback();
        else Index = Math.Clamp(valueSourceCallback(), 0, Count - 1);
        blockCallback = false;
        if (mode == Mode.Button && !isBlocked) textField.Content = TextOf(index);
    }

    /// <summary>The player has changed the language.</summary>
    public void Relocalize()
    {
        nameField.Content = infoTextHeader.Translate();
        if (mode == Mode.SingleButton) singleButton.textLabel!.Content = locaKeys![0].Translate();
        if (mode == Mode.Button) textField.Content = TextOf(isBlocked ? 0 : index);
    }

    /// <summary>Replaces the texts of the options.</summary>
    [Unused]
    public void OverwriteValues(string[] values)
    {
        if (mode != Mode.Button) return;
        this.values = values;
        locaKeys = null;
        index = Math.Clamp(index, 0, values.Length - 1);
        textField.Content = TextOf(index);
    }
}
