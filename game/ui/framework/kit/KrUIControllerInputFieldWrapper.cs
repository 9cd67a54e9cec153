/*
 * Opens a virtual keyboard for a text field when the element is submitted. The keyboard is created
 * at the first selection and reused. OnSubmit gives up the selection and passes the field, its
 * value and the translated captions on; the two callbacks bring the selection back when the
 * keyboard is done.
 */
using Kr.Localization;

namespace Kr.UI;

/// <summary>Stands for a text field that is filled by choosing letters.</summary>
[Unused]
public sealed class KrUIControllerInputFieldWrapper : Selectable, ISubmitHook
{
    public InputField m_inputField = null!;
    public KrText keyboardTitel, keyboardDescription;

    private KrUIVirtualKeyboardProvider? keyboard;
    private Action<string> onEditEndCallback = static _ => { };

    public string InputFieldText { get => m_inputField.Value; set => m_inputField.Value = value; }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        keyboard ??= new();
    }

    public void OnSubmit(UiEvent e)
    {
        e.Use();
        // Nothing stays selected behind the keyboard; OnKeyboardFinished and OnKeyboardCancel
        // select this element again.
        if (EventSystem.Current) EventSystem.Current.Select(null);
        keyboard?.OpenKeyboard(m_inputField, m_inputField.Value, keyboardTitel.Translate(), keyboardDescription.Translate(),
            OnKeyboardFinished, OnKeyboardCancel);
    }

    private void OnKeyboardFinished(bool isValid)
    {
        // After invalid input the selection returns only through the message window's callback.
        if (isValid) Select();
        else KrUIWindowController.ShowConfirmWindow(KrText.keyboard_InvalidHeader, KrText.keyboard_Invalid, Select);
    }

    private void OnKeyboardCancel() => Select();

    public void AddOnEditEndListener(Action<string> callback)
    {
        onEditEndCallback = callback;
        m_inputField.Ended.Add(callback);
    }

    /// <summary>Removes the listener that was added last.</summary>
    public void RemoveOnEditEndListener(Action<string> callback) => m_inputField.Ended.Remove(onEditEndCallback);
}
