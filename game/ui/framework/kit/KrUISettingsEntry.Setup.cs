/*
 * Gives a settings row its mode, its values and its callbacks. The public SetupText forms and
 * SetupFact lead to one private SetupText, while SetupSlider and SetupSingleButton fill in their
 * own fields. All of them pass through Finish, which sets the captions, shows the parts of the
 * mode and then calls Validate and ApplyArrows. The row must already have been built, as its parts
 * are used at once.
 */
using Kr.Localization;

namespace Kr.UI;

// A row is set up once, in one of its modes.
public sealed partial class KrUISettingsEntry
{
    /// <summary>Two values: the first for false, the second for true.</summary>
    public KrUISettingsEntry SetupText(Action<int> valueCallback, Func<bool> enabled, KrText infoTextHeader, KrText infoText,
        KrText[] values) =>
        SetupText(null, valueCallback, () => enabled() ? 1 : 0, infoTextHeader, infoText, null, values);

    /// <summary>
    /// Takes a customValidate callback in place of valueCallback, which stays null. The flag
    /// becomes index 1 for true and 0 for false.
    /// </summary>
    [Unused]
    public KrUISettingsEntry SetupText(CustomValueChangedCallback customValidation, Func<bool> enabled, KrText infoTextHeader,
        KrText infoText, KrText[] values) =>
        SetupText(customValidation, null, () => enabled() ? 1 : 0, infoTextHeader, infoText, null, values);

    public KrUISettingsEntry SetupText(Action<int> valueCallback, Func<int> startIndex, KrText infoTextHeader, KrText infoText,
        KrText[] values) =>
        SetupText(null, valueCallback, startIndex, infoTextHeader, infoText, null, values);

    [Unused]
    public KrUISettingsEntry SetupText(CustomValueChangedCallback customValidation, Func<int> startIndex, KrText infoTextHeader,
        KrText infoText, KrText[] values) =>
        SetupText(customValidation, null, startIndex, infoTextHeader, infoText, null, values);

    /// <summary>Values that are the same in every language, such as resolutions.</summary>
    public KrUISettingsEntry SetupText(Action<int> valueCallback, Func<int> startIndex, KrText infoTextHeader, KrText infoText,
        string[] realValues) =>
        SetupText(null, valueCallback, startIndex, infoTextHeader, infoText, realValues, null);

    [Unused]
    public KrUISettingsEntry SetupText(CustomValueChangedCallback customValidation, Func<int> startIndex, KrText infoTextHeader,
        KrText infoText, string[] realValues) =>
        SetupText(customValidation, null, startIndex, infoTextHeader, infoText, realValues, null);

    /// <summary>
    /// Callers give either values, shown as they are, or locaKeys to translate, and null for the
    /// other. At most one of the two callbacks is set.
    /// </summary>
    private KrUISettingsEntry SetupText(CustomValueChangedCallback? customValidation, Action<int>? valueCallback, Func<int> startIndex,
        KrText infoTextHeader, KrText infoText, string[]? values, KrText[]? locaKeys)
    {
        mode = Mode.Button;
        this.values = values;
        this.locaKeys = locaKeys;
        valueSourceCallback = startIndex;
        customValidate = customValidation;
        this.valueCallback = valueCallback;
        // With a Count of 4, a start index of 7 becomes 3 and -1 becomes 0. A Count of 0 makes
        // Clamp throw, since its maximum would lie below its minimum.
        index = Math.Clamp(startIndex(), 0, Count - 1);
        textField.Content = TextOf(index);
        return Finish(infoTextHeader, infoText);
    }

    /// <summary>Something to read that cannot be changed.</summary>
    public KrUISettingsEntry SetupFact(KrText infoTextHeader, string value)
    {
        SetupText(null, null, static () => 0, infoTextHeader, KrText.Undefined, [value], null);
        // Finish has just shown the arrows, as for any row in Button mode, so they can be hidden
        // only after SetupText.
        decreaseButton.SetActive(false);
        increaseButton.SetActive(false);
        return this;
    }

    /// <summary>A range of whole numbers; the arrows move the value by a step.</summary>
    public KrUISettingsEntry SetupSlider(Action<int> valueCallback, Func<int> startValue, int min, int max, KrText infoTextHeader,
        KrText infoText, int stepSize)
    {
        mode = Mode.Slider;
        valueSourceCallback = startValue;
        this.stepSize = stepSize;
        // The range comes before the value, so that the start value is not measured against the 0
        // to 1 that Fill gave the slider.
        slider.Min = min;
        slider.Max = max;
        slider.Value = startValue();
        // Called directly, so the row takes in the start value even if the assignment above
        // changed nothing.
        OnSliderChanged(slider.Value);
        // Stored only now, so that putting the start value in place cannot reach this callback as
        // if the player had changed it.
        this.valueCallback = valueCallback;
        return Finish(infoTextHeader, infoText);
    }

    public KrUISettingsEntry SetupSingleButton(Action callback, KrText infoTextHeader, KrText infoText, KrText buttonText)
    {
        mode = Mode.SingleButton;
        // Run by a click on the button as well as by OnSubmit on the row.
        singleButtonCallback = callback;
        locaKeys = [buttonText];
        singleButton.textLabel!.Content = buttonText.Translate();
        return Finish(infoTextHeader, infoText);
    }

    private KrUISettingsEntry Finish(KrText infoTextHeader, KrText infoText)
    {
        this.infoTextHeader = infoTextHeader;
        this.infoText = infoText;
        // The same text names the row and heads the window that ShowInfo opens.
        nameField.Content = infoTextHeader.Translate();
        infoButton.SetActive(HasInfo);
        // Button mode shows text and arrows, Slider mode the slider, its number and arrows, and
        // SingleButton mode just its button.
        textField.Object.SetActive(mode == Mode.Button);
        slider.Object.SetActive(mode == Mode.Slider);
        sliderField.Object.SetActive(mode == Mode.Slider);
        singleButton.SetActive(mode == Mode.SingleButton);
        decreaseButton.SetActive(mode != Mode.SingleButton);
        increaseButton.SetActive(mode != Mode.SingleButton);
        Validate();
        ApplyArrows();
        return this;
    }
}
