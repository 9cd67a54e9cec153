using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;

namespace Journeys;

/// <summary>A page of settings, and every kind of window over it, used with mouse, keys and gamepad in two languages.</summary>
public sealed class PopUpWindows : Journey
{
    private readonly List<string> heard = [];
    private SettingsPage page = null!;

    /// <summary>A menu with one screen of settings rows.</summary>
    private sealed class SettingsMenu : KrUIMenu
    {
        public override void InitMenu() { }

        public override void OnBackButton() => CloseMenu(enableHUD: false);
    }

    private sealed class SettingsPage : KrUIScreen
    {
        private readonly List<KrUISettingsEntry> rows = [];
        private int shadows = 2, size = 2;

        public KrUISettingsEntry Row(int number) => rows[number];

        public override void InitScreen()
        {
            Image back = Object.AddChild<Image>("Ground");
            back.UiRect.Stretch();
            back.Color = Palette.Control;
            Kit ui = Kit.On(Object);
            Area rest = Kit.Page;
            ui.PageHead<KrUIText>(ref rest, "").SetLocaKey(KrText.settings_title);
            for (int i = 0; i < 4; i++) rows.Add(KrUISettingsEntry.Build(ui, rest.CutTop(KrUISettingsEntry.Height, 8)));
            rows[0].SetupText(i => shadows = i, () => shadows, KrText.settings_shadows, KrText.settings_shadowsInfo,
                [KrText.SettingsDisabled, KrText.settings_low, KrText.settings_high]);
            rows[1].SetupText(_ => { }, () => true, KrText.settings_cruiseControl, KrText.Undefined, [KrText.no, KrText.yes]);
            rows[2].SetupSlider(i => size = i, () => size, 0, 10, KrText.settings_viewDistance, KrText.settings_viewDistanceInfo, 1);
            rows[3].SetupSingleButton(() => { }, KrText.settings_preset, KrText.settings_presetInfo, KrText.settings_reset);
        }

        public override void FillScreen() { foreach (KrUISettingsEntry row in rows) row.Relocalize(); }
    }

    protected override void Begin()
    {
        KrTextManager.Init(force: true);
        Tips.Register();
        AllPictures.Register();
        var managers = new SceneObject("Managers");
        managers.Add<KrInputManager>();
        managers.Add<KrUIManager>(m => m.initOrder = 1);
    }

    protected override void Play()
    {
        Until(() => KrManagerBase.AllManagersInitialized, "the managers are ready");
        SceneObject canvas = KrUIRootElement.NewCanvas("Settings", KrUILayer.Menu);
        SceneObject place = canvas.AddChild("Page");
        place.UiRect.Stretch();
        page = place.Add<SettingsPage>(s => s.screenType = KrUIScreen.ScreenType.ProfileSettings);
        SettingsMenu menu = canvas.Add<SettingsMenu>(m => m.defaultScreen = page);
        KrUIManager.CloseStartMenu();
        menu.Init();
        menu.OpenMenu(KrUIMenu.MenuParams.Default);
        Pass(0.3f);
        See("1-settings");
        AskByMouse();
        AskByKeys();
        AskByGamepad();
        ReadAndType();
        SeeNotices();
        Talk();
        Darken();
        SpeakGerman();
    }



    private void Heard(string what) => Check(heard.Remove(what), $"\"{what}\" was heard; there was only: {string.Join(", ", heard)}");

    private KrUIWindowSheet Question => KrUIWindowController.Instance.confirmWindow.sheet;

    private void Ask(string name)
    {
        KrUIWindowController.ShowConfirmWindow("Return the crane?",
            $"The dealer takes back your {KrUIHelper.GetColoredString("Brennar M60", KrUIHelper.COLOR_YELLOW)}. "
                + $"The rent for three days is due now: {KrUIHelper.GetMoneyString(-4860, KrUIHelper.KrColorFormat.Auto, true, true)}.",
            () => heard.Add($"{name} returned"), () => heard.Add($"{name} kept"), "Return and pay", "Keep it");
        Pass(0.6f);
        Check(KrAdministration.WindowActive, "the question is open");
    }

    private void Answered(string what)
    {
        Pass(0.5f);
        Heard(what);
        Check(!KrAdministration.WindowActive, "the question is gone");
    }

    private void AskByMouse()
    {
        Ask("mouse");
        See("2-question");
        Click(Middle(Question.buttonCancel));
        Answered("mouse kept");
        Click(new(640, 100));
        Ask("mouse");
        Click(Middle(Question.buttonAccept));
        Answered("mouse returned");
    }

    private void AskByKeys()
    {
        page.Row(1).Select();
        Tap(KeyCode.UpArrow);
        Tap(KeyCode.LeftArrow);
        Check(page.Row(0).Index == 1, "the arrow has changed the first row");
        See("3-keys");
        Ask("keys");
        Tap(KeyCode.LeftArrow);
        Tap(KeyCode.Return);
        Answered("keys kept");
        Ask("keys");
        Tap(KeyCode.Escape);
        Answered("keys kept");
        Check(EventSystem.Current!.Selected == page.Row(0).Object, "the row is selected again");
    }

    private void AskByGamepad()
    {
        int pad = PlugInPad();
        Tap(Gamepads.Code(pad, 4));
        Pass(0.2f);
        Ask("pad");
        See("4-gamepad");
        Tap(Gamepads.Code(pad, 0));
        Answered("pad returned");
        Ask("pad");
        Tap(Gamepads.Code(pad, 1));
        Answered("pad kept");
    }

    private void ReadAndType()
    {
        KrUIWindowController.ShowConfirmWindow(KrText.settings_shadowsInfo);
        Pass(0.6f);
        See("5-info");
        Click(new(200, 200));
        Pass(0.5f);
        KrUIWindowController.ShowInputConfirmWindow("Enter code", "Which code did the support team send you?",
            () => heard.Add(KrUIWindowController.InputConfirmWindowInputValue()), null);
        Pass(0.5f);
        Type("12ab345");
        KrUIInputConfirmWindow window = KrUIWindowController.Instance.inputConfirmWindow;
        Check(!window.sheet.buttonAccept.HasFunctionality, "five digits are not enough");
        Type("6");
        Pass(0.2f);
        See("6-code");
        Click(Middle(window.sheet.buttonAccept));
        Answered("123456");
    }

    private void SeeNotices()
    {
        KrUIWindowController.ShowOverlayWindow(
            "Drive to the " + KrUIHelper.GetColoredString("gravel plant", KrUIHelper.COLOR_BLUE) + " and load the lorry.");
        KrUIWindowController.ShowMessageWindow(KrText.profileSaved, 1);
        Pass(0.5f);
        See("7-notices");
        Pass(1.5f);
        Check(!KrUIWindowController.Instance.messageWindow.IsOpen, "the message has gone by itself");
        KrUIWindowController.CloseOverlayWindow();
        Pass(0.3f);
    }

    private void Talk()
    {
        KrUIWindowController.ShowDialogueWindow("Jonas, site manager",
        [
            new(true, true,
                "The steel beams lie ready at the steel factory. Take the flatbed, and strap them down before you leave the yard.", ""),
            new(true, false, "On my way.", ""),
        ], () => heard.Add("talk over"));
        Pass(0.5f);
        Tap(KeyCode.Return);
        Pass(0.5f);
        See("8-talk");
        Tap(KeyCode.Return);
        Answered("talk over");
    }

    private void Darken()
    {
        KrUIWindowController.ShowFadeToBlackWindow("Two hours later", () => heard.Add("black"), () => heard.Add("back"));
        Until(() => heard.Contains("black"), "the screen is black", 2);
        KrUIWindowController.CloseFadeToBlackWindow();
        Until(() => heard.Contains("back"), "the screen is back", 2);
    }

    private void SpeakGerman()
    {
        KrTextManager.ChangeLanguage(KrTextManager.availableLanguages.Find(l => l.Name == "de")!);
        page.RefreshScreen(immediate: true);
        Pass(0.2f);
        See("9-german");
        KrUIWindowController.ShowConfirmWindow(KrText.startScreen_DeleteProfileTitle,
            KrText.startScreen_deleteProfileDescription, null, null);
        Pass(0.5f);
        See("10-german-question");
    }
}
