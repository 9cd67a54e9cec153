namespace Kr.UI;

// While a lesson asks for one of the HUD's buttons, its key does what is asked for, too.
public partial class KrUIHUDController
{
    internal KrUIVirtualInput? FindControl(KrUIVirtualInput.InputElement element) =>
        Array.Find(virtualInputs, control => control.inputElement == element);

    /// <summary>True when the key belongs to the button that is highlighted now.</summary>
    internal bool PressHighlighted(KeyCode key)
    {
        KrUIButton? asked = KrUIHighlightHelper.Instance.HighlightedButton;
        if (!asked || asked != ButtonOf(key)) return false;
        KrUIHighlightHelper.Instance.PressHighlighted();
        return true;
    }

    private void ReadHighlightedKey()
    {
        if (!Buttons.AnyWentDown || !KrUIHighlightHelper.Instance.HighlightedButton) return;
        foreach (KeyCode key in keysOfButtons)
            if (Buttons.WentDown(key) && PressHighlighted(key)) return;
    }

    private static readonly KeyCode[] keysOfButtons = [KeyMap, KeyPlaces, KeyMachines, KeyViews, KeyMission];

    private KrUIButton? named;
    private string[] namedControls = [];

    /// <summary>The button that does the same as a key in the present hint is framed, as sticks and levers are.</summary>
    private void FrameNamedButton()
    {
        string[] controls = KrUIWindowController.Instance.overlayWindow.ControlsOverView;
        if (ReferenceEquals(controls, namedControls)) return;
        namedControls = controls;
        KrUIButton? now = controls.Select(ControlIcons.KeyFor).Select(ButtonOf).FirstOrDefault(static button => button);
        if (now == named) return;
        if (named) named.Attention.StopPingPong();
        if (now) now.Attention.StartPingPong();
        named = now;
    }

    private KrUIButton? ButtonOf(KeyCode key) => key == KeyState ? buttonSwitchState : key switch
    {
        KeyMap => buttonOpenMap,
        KeyPlaces => buttonMap,
        KeyMachines => buttonSwitchMachine,
        KeyViews => buttonSwitchCamera,
        KeyMission => buttonMission,
        KeyCode.Escape => buttonCompanyMenu,
        _ => null,
    };
}
