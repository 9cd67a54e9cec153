/*
 * Clicks through the founding of a company up to the driver's seat, looks into the menus, then
 * restarts the game with the profile saved and opens the same slot again. Each step needs the
 * screen that the one before it leaves open. The numbers in the pictures' names don't follow the
 * order in which they are taken.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>From the first picture into the driver's seat; then the game is left and played again.</summary>
public sealed class StartsACompany : Journey
{
    protected override void Play()
    {
        AwaitCompanies();
        See("1-companies");
        ClickOn("Slot 1");
        Pass(0.5f);
        See("2-character");
        ClickOn("Character 2");
        Pass(0.3f);
        ClickOn("Continue");
        Pass(0.5f);
        See("3-names");
        ClickOn("Continue");
        Pass(0.5f);
        See("4-settings");
        ClickOn("Continue");
        Pass(0.5f);
        See("5-ready");
        ClickOn("startScreen_buttonStart");
        Await(() => KrUILoadingScreenController.Instance.CurrentState == KrUILoadingScreenController.ScreenState.Active, "the curtain is down");
        See("6-loading");
        AwaitSeat();
        Picture("7-seat");
        Tap(KeyCode.Escape);
        Pass(0.3f);
        See("11-company");
        ClickOn("Motorpool");
        Pass(0.3f);
        See("12-motorpool");
        Tap(KeyCode.Escape);
        ClickOn("ProfileSettings");
        Pass(0.3f);
        See("13-settings");
        Tap(KeyCode.Escape);
        Tap(KeyCode.Escape);
        Pass(0.3f);
        // Saving matters: the second click on Slot 1 expects the company just founded, with
        // details to show and edit.
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
        See("8-again");
        ClickOn("Slot 1");
        Pass(0.5f);
        See("9-details");
        ClickOn("startScreen_editProfileTitle");
        Pass(0.5f);
        See("10-edit");
    }

    /// <summary>
    /// Faults in the texts are only printed beside the picture's name; they don't fail the journey.
    /// </summary>
    private void See(string name)
    {
        Picture(name);
        foreach (string fault in TextCheck.Run()) Console.WriteLine($"{name}: {fault}");
    }
}
