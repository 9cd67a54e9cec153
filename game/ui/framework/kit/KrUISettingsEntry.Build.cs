/*
 * Builds a settings row and handles its input. Build creates the plate, lets Fill make the parts
 * for every mode, and adds the look; the setup methods later show only the parts that their mode
 * needs. The row itself takes the focus, so OnMove, OnSubmit and ShowInfo act in place of its
 * buttons. OnSelect and OnDeselect swap the info sign for the key hint and tell the listeners.
 */
namespace Kr.UI;

public sealed partial class KrUISettingsEntry
{
    /// <summary>Rows are this high and begin every 92 units.</summary>
    public const float Height = 84;

    private const float ValueWidth = 588, Arrow = 64;

    private KrUIButton decreaseButton = null!, increaseButton = null!, infoButton = null!, singleButton = null!;
    private KrUIText nameField = null!, textField = null!, sliderField = null!;
    private Slider slider = null!;
    private ControlLook look = null!;
    private KeyCap explainKey = null!;

    public static KrUISettingsEntry Build(Kit kit, Area row)
    {
        Image plate = kit.Plate(row, Palette.Ground, name: "Setting");
        KrUISettingsEntry entry = plate.Object.Add<KrUISettingsEntry>();
        // Must run before the look is made, which takes in nameField and textField.
        entry.Fill(kit.In(plate, row), row.Inset(32, 10));
        entry.look = ControlLook.On(entry, plate, new(Palette.Ground, Palette.Raised, Palette.Ground) { Focused = Palette.Raised },
            shrinks: false)
            .With(entry.nameField, Tones.Of(Palette.Text)).With(entry.textField, Tones.Of(Palette.Text));
        entry.look.FrameDistance = -2;
        return entry;
    }

    private void Fill(Kit kit, Area place)
    {
        Area info = place.CutRight(48, 24), value = place.CutRight(ValueWidth, 24);
        nameField = kit.Label<KrUIText>(place, "", Lettering.Body, Palette.Text);
        Image icon = kit.Icon("x38_Icons_Info", info.MiddleX, info.MiddleY, 40, Palette.Edge);
        icon.IsPointerTarget = true;
        infoButton = icon.Object.Add<KrUIButton>();
        infoButton.onClick += ShowInfo;
        ControlLook.On(infoButton, icon, new(Palette.Edge, Palette.Text, Palette.Control));
        // Lies on the same spot as the info sign and starts hidden; ShowExplainKey shows one or
        // the other.
        explainKey = KeyCap.Put(kit, info.MiddleX, info.MiddleY, KrUIHUDController.KeyHelp, "xbox_btn_Y");
        explainKey.Object.SetActive(false);
        // The callback is read at the click, not now, because SetupSingleButton stores it only
        // later.
        singleButton = kit.Button<KrUIButton>(value, "", () => singleButtonCallback?.Invoke());
        decreaseButton = kit.IconButton<KrUIButton>(value.CutLeft(Arrow), "x34_Icons_Arrow", () => Step(-1), turn: 180);
        increaseButton = kit.IconButton<KrUIButton>(value.CutRight(Arrow), "x34_Icons_Arrow", () => Step(1));
        decreaseButton.Object.Name = "Decrease";
        increaseButton.Object.Name = "Increase";
        textField = kit.Label<KrUIText>(value.Inset(8, 0), "", Lettering.Strong, Palette.Text, TextAlign.Center);
        // Slider and number share the room between the arrows: 588 - 2 * 64 = 460, less 16 at each
        // side 428, less 64 for the number 364.
        Area track = value.Inset(16, 0);
        sliderField = kit.Label<KrUIText>(track.CutRight(64), "", Lettering.Strong, Palette.Text, TextAlign.Right);
        slider = kit.Slider(track, 0, 1, 0, OnSliderChanged, whole: true);
        // With the parts out of navigation, moving up or down goes from row to row and never stops
        // at a button inside.
        foreach (Selectable part in (Selectable[])[infoButton, singleButton, decreaseButton, increaseButton, slider])
            part.Navigation = Navigation.None;
    }

    /// <summary>It takes the place of the sign that a mouse clicks.</summary>
    private void ShowExplainKey(bool show)
    {
        explainKey.Object.SetActive(show);
        // A row without info shows neither the sign nor the key.
        infoButton.SetActive(HasInfo && !show);
    }

    internal void ShowInfo()
    {
        // While a window is active nothing happens, so a repeated press opens no second one.
        if (HasInfo && !KrAdministration.WindowActive) KrUIWindowController.ShowConfirmWindow(infoTextHeader, infoText, null);
    }

    /// <summary>Keys and gamepad press the arrows, as far as these can be pressed.</summary>
    public override void OnMove(MoveEvent e)
    {
        if (e.Direction is not (MoveDirection.Left or MoveDirection.Right))
        {
            base.OnMove(e);
            return;
        }
        KrUIButton arrow = e.Direction == MoveDirection.Left ? decreaseButton : increaseButton;
        // In single button mode the arrows are inactive, so left and right do nothing there.
        if (!isBlocked && arrow.IsActiveAndEnabled && arrow.HasFunctionality) arrow.onClick.Invoke();
        // Used up even if no arrow could be pressed, so the move has no further effect.
        e.Use();
    }

    /// <summary>To the sides lie the row's own values.</summary>
    public override Selectable? FindLeft() => null;

    public override Selectable? FindRight() => null;

    public void OnSubmit(UiEvent e)
    {
        e.Use();
        // Listeners hear of the submit even when the row is blocked; only the button's callback is
        // held back.
        OnSubmited?.Invoke(this);
        if (!isBlocked) singleButtonCallback?.Invoke();
    }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        // The key hint appears only while the focus is being shown; otherwise the clickable sign
        // stays.
        ShowExplainKey(HasInfo && EventSystem.ShowsFocus);
        OnSelected?.Invoke(this);
    }

    public override void OnDeselect(UiEvent e)
    {
        base.OnDeselect(e);
        ShowExplainKey(false);
        OnDeselected?.Invoke(this);
    }
}
