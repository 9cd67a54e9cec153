/*
 * Shows the state of the active company in label rows and starts the game with it, or leads on to
 * editing. InitScreen builds one row for each entry of names, and FillScreen writes the matching
 * values and shows the selected slot beside them. The key legend follows the state of the start
 * button through ShowKeys. StartGame lets the game services look at the cloud first, or asks the
 * player when a cloud company is not signed in.
 */
using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>How a company stands, and the button that carries it on.</summary>
public sealed class KrUIStartScreenProfileDetails : KrUIScreen
{
    /// <summary>
    /// The order is shared with the values in FillScreen: entry i here labels value i there, so a
    /// new row needs a change in both.
    /// </summary>
    private static readonly KrText[] names =
    [
        KrText.startScreen_characterName, KrText.startScreen_companyName, KrText.startScreen_playedTime,
        KrText.startScreen_accountBalance, KrText.playerLevel, KrText.startScreen_cloudSync,
    ];

    private readonly List<KrUILabelPair> rows = [];
    private KrUIButton buttonStartGame = null!;
    private Legend legend = null!;

    private KrUIStartMenu StartMenu => (KrUIStartMenu)menu;

    public override void InitScreen()
    {
        Kit page = Kit.On(Object);
        Area panel = KrUIStartMenu.PanelPlace with { Width = 912 };
        Kit card = page.Card(panel);
        // The strip for the buttons is cut off first; the rows then share what is left from the
        // top.
        Area inside = panel.Inset(32, 28), buttons = inside.CutBottom(Kit.ButtonHeight, 12);
        for (int i = 0; i < names.Length; i++)
        {
            rows.Add(KrUILabelPair.Build(card, inside.CutTop(KrUILabelPair.Height), valueShare: 0.6f));
            rows[i].SetBackgroundColor(i % 2 == 0 ? KrUIHelper.COLOR_TRANSPARENT : KrUIHelper.COLOR_WHITE_10);
            // Profile and company name are typed by the player, so tags in the values stay plain
            // text.
            rows[i].value[0].IsRich = false;
        }
        card.Button(buttons.CutLeft(200), KrText.UILegend_Back, () => ShowPreviousScreen());
        // Cut from the right before the edit button, so this one stands at the outer edge.
        buttonStartGame = card.Button(buttons.CutRight(300, 24), KrText.startScreen_continue, StartGame, Rank.Main, "x50_Icons_Drive", "A");
        card.Button(buttons.CutRight(300), KrText.startScreen_editProfileTitle, () => menu.ShowScreen(ScreenType.StartProfileEditDelete));
        // The meaning of A changes as the button is selected or left. A closed screen ignores the
        // change.
        buttonStartGame.StateChanged.Add(_ => { if (IsOpen) ShowKeys(); });
        NavigationStartElement = buttonStartGame;
        legend = page.Legend(new(96, 972, 1728, 52));
    }

    public override void FillScreen()
    {
        // Without a slot there is no company to read, so the rows, the slot and the start button
        // stay as they are.
        if (KrProfileManager.ActiveSlot == KrProfileSlot.Undefined)
        {
            Log.Info("No Profile selected");
            return;
        }
        KrProfile profile = KrProfileManager.ActiveProfile;
        string[] values =
        [
            profile.profileName, profile.companyName, GetFormattedTimeString(profile.Data.PlayerStats.overallTime),
            MoneyText.Plain(profile.PlayerMoney),
            profile.PlayerLevel.ToString(),
            (profile.useCloudSync ? KrText.startScreen_cloudSyncEnabled : KrText.startScreen_cloudSyncDisabled).Translate(),
        ];
        for (int i = 0; i < rows.Count; i++) rows[i].SetPair(names[i].Translate(), values[i]);
        StartMenu.SelectedSlot.SetProfileData(KrProfileManager.ActiveSlot, showCloud: true, showBottomBar: true);
        StartMenu.SelectedSlot.ShowSlot(true);
        buttonStartGame.SetActive(true);
        ShowKeys();
    }

    private void ShowKeys()
    {
        // On the start button A starts the game; anywhere else it only confirms.
        bool isStarting = buttonStartGame.State is SelectableState.Selected or SelectableState.Pressed;
        KrText choose = isStarting ? KrText.UILegend_StartGame : KrText.UILegend_Confirm;
        legend.Set(("A", choose.Translate()), ("B", KrText.UILegend_Back.Translate()));
    }

    public override void ClearScreen()
    {
        StartMenu.SelectedSlot.ResetSlot();
        StartMenu.SelectedSlot.ShowSlot(false);
        // Stays off until FillScreen has a company to start.
        buttonStartGame.SetActive(false);
    }

    /// <summary>Where the cloud has a later state of the company or another one, that comes first.</summary>
    private void StartGame()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        // Local companies and signed-in players take the first way, which may end in a
        // synchronisation instead of the game. A cloud company without a sign-in loads only after
        // the player agrees.
        if (!profile.useCloudSync || KrGameServices.Authenticated)
            KrGameServices.LookBeforeStart(KrAdministration.Instance.LoadGameSceneAsync, (_, _) => StartMenu.Synchronise());
        else
            KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncHeader, KrText.message_continueCloudGameWithFailedLoginGoogle,
                KrAdministration.Instance.LoadGameSceneAsync, null, KrText.startScreen_buttonStart.Translate(), KrText.cancel.Translate());
    }

    /// <summary>Hours and whole minutes.</summary>
    public static string GetFormattedTimeString(float overallSeconds)
    {
        // Drops the fraction, then the seconds left over: 7385.9 becomes 7385, which is 2 hours
        // and, from the remaining 185 seconds, 3 minutes.
        int seconds = (int)overallSeconds;
        return $"{seconds / 3600} {KrText.startScreen_hourShort.Translate()} "
            + $"{seconds % 3600 / 60} {KrText.startScreen_minShort.Translate()}";
    }
}
