/*
 * Gathers the character, colour, names, cloud choice and game settings of the active profile in
 * controls and fields, and mirrors the visible choices on the slot selected in the start menu.
 * OpenScreen starts from default game settings for a new profile and from the stored company
 * otherwise, then copies the game settings into fields before the selections are built from them.
 * ShowState leads through the steps of SetupState. CloseScreen goes back to the first step before
 * it empties and hides the slot.
 */
using Kr.Localization;
using Kr.Persistence;
using static Kr.KrGameSettings.GameSettingsData;
using static Kr.Persistence.KrProfile;

namespace Kr.UI;

/// <summary>Founds a company in a few steps, or changes one. Nothing is kept before the last step is confirmed.</summary>
public sealed partial class KrUIStartScreenProfileCreation : KrUIScreen, IPagedScreen
{
    /// <summary>
    /// The values are indexes into steps and are also compared and counted with, so they must stay
    /// gapless and in order. Skipping the cloud step, SetNames (1) plus 2 gives SetSettings (3).
    /// </summary>
    public enum SetupState { SelectCharacter = 0, SetNames = 1, SetCloudSync = 2, SetSettings = 3, SaveAndStart = 4 }

    private const string Refused = "#$%/*;<=>[\\]{|}~\"";

    private SetupState state;
    private CharacterIcon currentCharacter = CharacterIcon.Character01;
    private Color32 currentColor;
    private bool useCloudSync, trafficViolations = true;
    private KrGameSettings.KrMachineInputMode inputMode;
    private KrGameSettings.KrEconomyDuration ecoDuration = KrGameSettings.KrEconomyDuration.Default;

    private KrUIStartMenu StartMenu => (KrUIStartMenu)menu;

    private KrUIProfileSlot TargetSlot => StartMenu.SelectedSlot;

    /// <summary>True without an account, when there is nothing to decide about saving online.</summary>
    private static bool SkipsCloudSync => KrAdministration.IsConsole || !KrGameServices.IsAvailable;

    /// <summary>
    /// Only the character name counts, the company name may be empty. A development build goes on
    /// without either.
    /// </summary>
    private bool HasName => inputCharacterName.Value.Length > 0 || KrAdministration.DevelopmentBuild;

    /// <summary>
    /// Gives '\0' for a character listed in Refused and hands back the others unchanged: '*'
    /// becomes '\0', 'a' stays 'a'.
    /// </summary>
    internal static char ValidateInput(char charToValidate) => Refused.Contains(charToValidate) ? '\0' : charToValidate;

    public override void OpenScreen()
    {
        RefreshImmediate();
        KrProfile profile = KrProfileManager.ActiveProfile;
        TargetSlot.ShowNewProfileOverlay(false);
        TargetSlot.ShowBottomBar(false);
        // Defaults must be set before the three fields below are read. LoadSettings fills only
        // names, cloud, character and colour, so an existing company takes the game settings as
        // they stand.
        if (profile.newProfile) KrGameSettings.SetToDefault();
        else LoadSettings(profile);
        inputMode = KrGameSettings.InputMode;
        ecoDuration = KrGameSettings.EconomyDuration;
        trafficViolations = KrGameSettings.TrafficViolations;
        FillSelections();
        TargetSlot.ShowSlot(true);
        BeginNavigation();
    }

    public override void CloseScreen()
    {
        // Has to come first: it ends in ShowState, which can start the pulsing of the next button
        // again and writes to the slot. Stopping and resetting before it would be undone.
        ClearScreen();
        buttonNext.Attention.StopPingPong();
        DeactivateNavigation();
        foreach (KrUIImageToggle character in listImageToggles) character.ClearIconSprite();
        TargetSlot.ResetSlot();
        TargetSlot.ShowSlot(false);
    }

    public override void ClearScreen()
    {
        // Development builds keep the names typed last, unless they are closed beta builds too.
        if (!KrAdministration.DevelopmentBuild || KrAdministration.ClosedBeta)
        {
            inputCharacterName.SetQuietly(Written.In(KrText.startScreen_playerName, "Player {0}", (int)KrProfileManager.ActiveSlot));
            inputCompanyName.SetQuietly(Written.In(KrText.startScreen_exampleCompany, "Example Inc."));
        }
        toggleCloudSync.IsOn = false;
        Choose(0, 0);
        ShowState(SetupState.SelectCharacter, instant: true);
    }

    /// <summary>Begins with what the company has now.</summary>
    private void LoadSettings(KrProfile profile)
    {
        inputCharacterName.SetQuietly(profile.profileName);
        inputCompanyName.SetQuietly(profile.companyName);
        toggleCloudSync.IsOn = profile.useCloudSync;
        // Characters count from 1 and the toggles from 0. A colour that is not in the list gives
        // -1, which Choose turns into 0.
        Choose((int)profile.character - 1, Array.IndexOf(listColors, profile.companyColor));
    }

    /// <summary>A character or colour that is not offered becomes the first.</summary>
    private void Choose(int character, int color)
    {
        // Needs at least one toggle in either list: with none, the upper bound would be -1 and
        // Math.Clamp throws.
        listImageToggles[Math.Clamp(character, 0, listImageToggles.Count - 1)].IsOn = true;
        listColorToggles[Math.Clamp(color, 0, listColorToggles.Count - 1)].IsOn = true;
        // Called directly, so that the fields and the slot follow even if the toggle was on
        // before.
        ToggleImage(true);
        ToggleColor(true);
    }

    private void ToggleColor(bool isOn)
    {
        // The toggle that goes off has nothing to say; the first one found on decides.
        if (!isOn) return;
        currentColor = listColors[listColorToggles.FindIndex(static toggle => toggle.IsOn)];
        TargetSlot.SetCompanyColor(currentColor);
    }

    private void ToggleImage(bool isOn)
    {
        if (!isOn) return;
        // The third face has index 2 and becomes character 3; LoadSettings takes the 1 off again.
        currentCharacter = (CharacterIcon)(listImageToggles.FindIndex(static toggle => toggle.IsOn) + 1);
        TargetSlot.SetCharacterSpritePath(GetCharacterIconResourcePath(currentCharacter, large: true));
    }

    private void FillSelections()
    {
        // The position of the chosen text is cast to the enum, so the texts must stand in the
        // order of its values. For the fines, position 1 means on.
        selectionCycle.SetData(Choice(MonthLength, chosen => ecoDuration = (KrGameSettings.KrEconomyDuration)chosen, (int)ecoDuration));
        selectionTraffic.SetData(Choice(Fines, chosen => trafficViolations = chosen == 1, trafficViolations ? 1 : 0));
        selectionInput.SetData(Choice(Levers, chosen => inputMode = (KrGameSettings.KrMachineInputMode)chosen, (int)inputMode));

        static KrUISelectionControl.SelectionData Choice(PlayerSetting setting, Action<int> choose, int chosen) =>
            new(setting.Name.Translate(), choose, setting.Texts, chosen);
    }
}
