/*
 * Drives wrappers and kit controls the way a gamepad would and checks what they pass on. The tests
 * select a control through the event system, call its handlers directly, and then compare the
 * shared Told list or the state of the control. Where a window or a key hint has to react first,
 * the tests let frames pass before they look. The fixture's constructor has to run beforehand,
 * because it sets up the managers, the windows and the event system used here.
 */
using Kr;
using Kr.Engine;
using Kr.UI;
using static Kr.KrInputManager;

namespace Game.Tests;

/// <summary>Controls that pass on what the gamepad does while they have the focus.</summary>
public sealed class UiGamepadFocusTests : UiFixture
{
    /// <summary>
    /// Writes down each call that the wrapper hands on. Told has no list of its own, so the test
    /// must assign one before the wrapper is selected.
    /// </summary>
    private sealed class Card : Component, IControllerNavigationDelegate
    {
        public List<string> Told = null!;

        public void ReceiveSelect(UiEvent eventData) => Told.Add("select");

        public void ReveiveDeselect(UiEvent eventData) => Told.Add("deselect");

        public void ReveiveSubmit(UiEvent eventData) => Told.Add("submit");
    }

    [Fact]
    public void A_focused_row_presses_its_buttons_when_the_gamepads_are_let_go()
    {
        KrUIButton confirm = Put<KrUIButton>(), back = Put<KrUIButton>();
        confirm.onClick += Tell("confirm");
        back.onClick += Tell("back");
        KrUIControllerButtonElementWrapper row = Put<KrUIControllerButtonElementWrapper>(r =>
        {
            r.confirm = confirm;
            r.back = back;
        });
        row.SelectionListener += Tell("focus");
        row.Select();
        // The press goes down first and must tell nothing; "confirm" comes with the release. The
        // back button is then blocked, and the filter button has nothing assigned, so neither of
        // the last two calls may add a word or throw.
        row.OnControllerConfirmButton(ButtonState.Down);
        row.OnControllerConfirmButton(ButtonState.Up);
        back.Interactable = false;
        row.OnControllerBackButton(ButtonState.Up);
        row.OnControllerFilterButton(ButtonState.Up);
        Assert.Equal(["focus", "confirm"], Told);
    }

    [Fact]
    public void A_card_hears_of_focus_and_submit()
    {
        KrUIControllerCardNavigationWrapper wrapper = Put<KrUIControllerCardNavigationWrapper>();
        wrapper.Object.Add<Card>(card => card.Told = Told);
        wrapper.Select();
        wrapper.OnSubmit(new UiEvent());
        // Selecting null takes the focus away from the wrapper, which is what brings the
        // "deselect".
        EventSystem.Current!.Select(null);
        Assert.Equal(["select", "submit", "deselect"], Told);
    }

    /// <summary>"A Buy" stood beside the number of pieces, where A did nothing, and on a button that wasn't selected.</summary>
    [Fact]
    public void A_is_named_for_what_is_selected()
    {
        EventSystem.Device = UsedDevice.Gamepad;
        var kit = Kit.On(KrUIRootElement.NewCanvas("Page", KrUILayer.Menu));
        Legend legend = kit.Legend(new(0, 900, 1600, 52), ("A", "Buy"));
        Stepper pieces = kit.Amount(new(0, 0, 400, 64), 1, 9, 1);
        Button buy = kit.Button(new(0, 100, 400, 64), "Buy", key: "A");
        // The button comes twice, so that getting the focus back is tested as well as having it at
        // the start.
        foreach (Selectable chosen in (Selectable[])[buy, pieces, buy])
        {
            chosen.Select();
            Frames(2);
            Assert.Equal(chosen == buy ? "A" : "L", legend.Object.GetInChildren<Text>()!.Content);
            Assert.Equal(chosen == buy ? 1 : 0, buy.Object.GetInChildren<CanvasGroup>()!.Alpha);
        }
        // With the stepper selected the hint on the button was just seen to be hidden (alpha 0),
        // so an alpha of 1 after the change can come from the new key alone.
        pieces.Select();
        Kit.ChangeKey(buy.Object.FindChild("Content/Key")!, "Y"); // the only one that says yes to what can't be undone
        Assert.Equal(1, buy.Object.GetInChildren<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void A_text_is_chosen_letter_by_letter_and_the_focus_comes_back()
    {
        InputField field = Put<InputField>();
        KrUIControllerInputFieldWrapper wrapper = Put<KrUIControllerInputFieldWrapper>(w => w.m_inputField = field);
        wrapper.InputFieldText = "Ann";
        wrapper.Select();
        wrapper.OnSubmit(new UiEvent());
        Pass(1);
        KrUIKeyboardWindow letters = KrUIWindowController.Instance.keyboardWindow;
        Assert.True(letters.IsOpen);
        letters.OnBackButton(ButtonState.Up);
        Pass(1);
        Assert.Equal((false, "Ann", wrapper.Object), (letters.IsOpen, field.Value, EventSystem.Current!.Selected));

        // The window was left with back before, which kept "Ann". This time a letter is submitted
        // and then confirmed: the result is "Q" and not "AnnQ", so what is typed replaces the old
        // text.
        wrapper.OnSubmit(new UiEvent());
        Pass(1);
        EventSystem.Current!.Selected!.Get<Button>()!.OnSubmit(new UiEvent());
        KrUIManager.Instance.OnControllerBumperRight(ButtonState.Up); // "RB Okay", from any letter
        Pass(1);
        Assert.Equal((false, "Q"), (letters.IsOpen, field.Value));
    }
}
