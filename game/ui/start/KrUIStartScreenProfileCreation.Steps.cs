using Kr.Persistence;

namespace Kr.UI;

// Forwards and backwards through the steps.
public sealed partial class KrUIStartScreenProfileCreation
{
    private void OnNext()
    {
        if (state == SetupState.SaveAndStart || state == SetupState.SetNames && !HasName) return;
        ShowState(state + (state == SetupState.SetNames && SkipsCloudSync ? 2 : 1), instant: false);
    }

    private void OnBack()
    {
        if (state == SetupState.SelectCharacter) return;
        ShowState(state - (state == SetupState.SetSettings && SkipsCloudSync ? 2 : 1), instant: false);
    }

    private void ShowState(SetupState wanted, bool instant)
    {
        int side = wanted < state ? -1 : 1;
        state = wanted;
        for (int i = 0; i < steps.Length; i++)
        {
            SetupState step = (SetupState)i;
            steps[i].Header.StartAnimation(step == state ? KrUIAnimation.State.Default
                : step < state ? KrUIAnimation.State.Highlight
                : KrUIAnimation.State.Disabled, instant);
            steps[i].Line.SetActive(step == state);
            steps[i].Page.Object.SetActive(step == state);
        }
        ShowButtons();
        ShowKeys();
        ShowYard(state == SetupState.SaveAndStart && KrProfileManager.ActiveProfile.newProfile);
        TargetSlot.ShowBottomBar(inputCharacterName.Value, inputCompanyName.Value, state > SetupState.SetNames);
        TargetSlot.ShowCloudIcon(state > SetupState.SetCloudSync && useCloudSync);
        if (instant) return;
        Motion.Turn(steps[(int)state].Page, side);
        SelectStateNavigationElement();
    }

    private void ShowButtons()
    {
        buttonNext.SetActive(state != SetupState.SaveAndStart);
        bool canGoOn = state != SetupState.SetNames || HasName;
        buttonNext.SetEnabled(canGoOn);
        // With keys in hand it would look like the selected button.
        if (canGoOn && !EventSystem.ShowsFocus) buttonNext.Attention.StartPingPong();
        buttonBack.SetEnabled(state != SetupState.SelectCharacter);
        buttonCancel.Entrance = buttonBack.Entrance = state == SetupState.SaveAndStart ? buttonStartGame : buttonNext;
    }

    /// <summary>Where keys and gamepad begin on each step. With a mouse in hand, nothing but a name is selected.</summary>
    private void SelectStateNavigationElement()
    {
        if (state != SetupState.SetNames && !EventSystem.ShowsFocus) return;
        // Back at the faces, the next press must not choose another one.
        KrUIImageToggle? chosen = state == SetupState.SelectCharacter ? listImageToggles.Find(static face => face.IsOn) : null;
        (chosen ? chosen : steps[(int)state].First).Select();
    }

    /// <summary>By the gamepad's shoulders.</summary>
    public bool TurnPage(int by)
    {
        if (by < 0) OnBack();
        else OnNext();
        return true;
    }

    /// <summary>B goes one step back; from the first step it leaves.</summary>
    public override bool HandleControllerBackButton()
    {
        if (state == SetupState.SelectCharacter) return false;
        OnBack();
        return true;
    }
}
