/*
 * Play goes through three parts: all pages of the settings, the lever in a truck, and the consent
 * to analytics. TurnThePages photographs each page and, where it finds the row of the edges or of
 * the steering, runs the checks for that row. Rows are looked up by their translated label on the
 * screen that is open, so RowOf and its helpers work only while the company menu shows the
 * settings. Settings that a part changes are mostly set back at its end, since the later parts run
 * in the same game.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>Every page of the settings with a gamepad. What is changed there has an effect.</summary>
public sealed class ChangesTheSettings : Journey
{
    private const int B = 1, RightShoulder = 5;

    /// <summary>
    /// Set in Play before the first Tap, which needs it.
    /// </summary>
    private int pad;

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    protected override void Play()
    {
        TakeTheSeat();
        pad = PlugInPad();
        Tap(B);
        Accelerometer.Set(-Vector3.UnitY); // a tablet that is held upright
        TurnThePages();
        ChooseALever();
        RefuseAnalytics();
    }

    /// <summary>
    /// Takes the number of a button on the gamepad. The pause after the release gives the game time
    /// to respond, so callers can check right away.
    /// </summary>
    private void Tap(int button)
    {
        Hold(Gamepads.Code(pad, button), 0.05f);
        Pass(0.15f);
    }

    private void TurnThePages()
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.ProfileSettings);
        Arrive(ScreenType.ProfileSettings);
        Tabs pages = KrUIManager.CompanyMenu.CurrentScreen!.Object.GetInChildren<Tabs>()!;
        int page;
        // The last page is known by the shoulder button no longer changing the choice. With three
        // pages the choice goes 0, 1, 2 and stays at 2, which ends the loop. If the last page led
        // back to the first, this would not end.
        do
        {
            page = pages.Chosen;
            See($"{page + 1}");
            if (ScrollToTheEnd()) See($"{page + 1} end");
            if (HasRow(KrText.settings_edges)) ChooseAPicture();
            if (HasRow(KrText.settings_steering)) LeanTheView();
            Tap(RightShoulder);
            Pass(0.4f);
        }
        while (pages.Chosen != page);
        KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
        Pass(0.5f);
    }

    /// <summary>The right arrow leads to the better picture.</summary>
    private void ChooseAPicture()
    {
        // Both are noted before the clicks. A better picture has the lower enum value, so one
        // click on a setting with value 2 must lead to 1.
        KrQualitySettings.KrGraphicSettingsOrOff edges = KrQualitySettings.MSAAQuality;
        KrQualitySettings.KrResolutionSettings shadows = KrQualitySettings.ShadowResolution;
        ClickOnNext(RowOf(KrText.settings_shadows));
        ClickOnNext(RowOf(KrText.settings_edges));
        See("picture");
        Check(KrQualitySettings.MSAAQuality == edges - 1, "edges are smoother than before");
        Check(KrQualitySettings.ShadowResolution == shadows - 1, "shadows are finer than before");
        // Puts the defaults back, so that the pages that follow are not shown with the changed
        // quality.
        KrQualitySettings.LoadDefault();
        KrQualitySettings.ApplySettings();
    }

    /// <summary>The view can lean only with steering by tilting.</summary>
    private void LeanTheView()
    {
        // The row that is clicked is fetched last, because RowOf scrolls and the click needs that
        // row in sight.
        KrUISettingsEntry steering = RowOf(KrText.settings_steering), lean = RowOf(KrText.settings_cameraRoll);
        ClickOnNext(lean);
        Check(!KrGameSettings.CameraRoll, "the view can't lean while the player steers by the wheel");
        // Setting the index stands for a choice by the player. The cast works only as long as the
        // row lists its choices in the order of the enum.
        steering.Index = (int)KrGameSettings.KrSteeringModel.Tilt;
        ClickOnNext(lean);
        Check(KrGameSettings.CameraRoll, "it can lean when the player tilts the device");
        See("lean");
        // No click on the other row follows: the change of steering alone must switch the leaning
        // off.
        steering.Index = (int)KrGameSettings.KrSteeringModel.Slider;
        Check(!KrGameSettings.CameraRoll, "the wheel ends that");
        See("upright");
    }

    /// <returns>Whether the open page has more rows than were in sight.</returns>
    private bool ScrollToTheEnd() => Rows.LastOrDefault() is var last && last && ScrollTo(last!);

    /// <summary>Selects the row, which the page follows.</summary>
    /// <returns>Whether it was out of sight.</returns>
    private bool ScrollTo(KrUISettingsEntry row)
    {
        ScrollView? page = row.Object.GetInParents<ScrollView>();
        if (!page) return false;
        // Whether the row was out of sight is told by the page having moved, so the position is
        // kept before the selection, which may itself scroll.
        Vector2 before = page.NormalizedPosition;
        EventSystem.Current!.Select(row.Object);
        page.Show(row.UiRect);
        Pass(0.2f);
        return page.NormalizedPosition != before;
    }

    /// <summary>A row of the page that is open, which scrolls to it.</summary>
    private KrUISettingsEntry RowOf(KrText name)
    {
        Check(HasRow(name), $"the open page of the settings has the row \"{name.Translate()}\"");
        KrUISettingsEntry row = FindRow(name)!;
        ScrollTo(row);
        return row;
    }

    /// <summary>
    /// A row that wasn't found is null, which converts to false.
    /// </summary>
    private static bool HasRow(KrText name) => FindRow(name);

    private static KrUISettingsEntry? FindRow(KrText name) =>
        Rows.FirstOrDefault(row => row.Object.GetAllInChildren<KrUIText>().Any(text => text.Content == name.Translate()));

    /// <summary>
    /// Looked up anew at each use, so it follows the page that is open. A screen must be open.
    /// </summary>
    private static IEnumerable<KrUISettingsEntry> Rows =>
        KrUIManager.CompanyMenu.CurrentScreen!.Object.GetAllInChildren<KrUISettingsEntry>();

    private void ClickOnNext(KrUISettingsEntry row)
    {
        // The button is found by its object's name, and First throws if the row has none of that
        // name.
        Click(Middle(row.Object.GetAllInChildren<KrUIButton>().First(static button => button.Object.Name == "Increase")));
        Pass(0.2f);
    }

    private void ChooseALever()
    {
        KrGameSettings.AccelerationModel = KrGameSettings.KrAccelerationModel.Slider;
        SitIn(Kr.MachineSystem.KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        // While this is false, presses must not bring the gamepad back. Setting it to true again
        // is followed by a press, since the check is about the first use after that.
        KrInputManager.Instance.IsGamepadWanted = false;
        Pass(1);
        Check(!KrInputManager.IsControllerActive, "the gamepad is out of play");
        See("lever");
        Tap(B);
        Check(!KrInputManager.IsControllerActive, "nothing that is pressed on it counts");
        KrInputManager.Instance.IsGamepadWanted = true;
        Tap(B);
        Check(KrInputManager.IsControllerActive, "it is in play again as soon as it is used");
        KrGameSettings.AccelerationModel = KrGameSettings.KrAccelerationModel.Buttons;
    }

    private static void RefuseAnalytics()
    {
        // Must run before anything agrees. The last line refuses again, so that consent doesn't
        // outlast the check.
        Check(!KrAnalytics.IsAllowed, "nothing is told before the player agrees");
        KrAnalytics.IsAllowed = true;
        Check(KrPlayerPrefs.GetInt("tracking_enabled") == 1, "the player's choice is kept");
        KrAnalytics.IsAllowed = false;
    }
}
