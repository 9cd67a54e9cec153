/*
 * Runs a small game with HUD and camera, and checks how the list of keys and the mission sign
 * behave on the screen. The constructor builds that game anew for each case, as xUnit makes an
 * instance per case, and Dispose clears the static state behind it. Both tests place the sign
 * along a view ray of the current camera, run the loop, and only then read the result.
 */
using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.UI;

namespace Content.Tests;

public sealed class PlaceMarkTests : IDisposable
{
    private const float Away = 40;

    public PlaceMarkTests()
    {
        GameLoop.Reset();
        KrAdministration.CurrentState = KrAdministration.State.None;
        new SceneObject("UI").Add<KrUIManager>();
        // Goes on step by step until the managers are ready, and gives up after 20 steps so that a
        // failed start can't hang the tests.
        for (int i = 0; i < 20 && !KrManagerBase.AllManagersInitialized; i++) GameLoop.Run(Clock.Step, Clock.Step);
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        new SceneObject("Cameras").Add<KrCameraManager>();
        PlaceMark.Register();
        KrUIHUDController.Instance!.EnableController(true);
        KrUIHUDController.HelpActive = true;
        GameLoop.Run(1, Clock.Step);
    }

    public void Dispose()
    {
        KrAdministration.CurrentState = KrAdministration.State.None;
        GameLoop.Reset();
    }

    /// <summary>The list hid the arrow over the goal.</summary>
    [Theory]
    [InlineData(0, false, true)]
    [InlineData(0, true, false)]
    [InlineData(1.5f, false, false)]
    public void The_list_of_keys_turns_faint_before_a_sign_that_could_be_seen(float widthsAside, bool hasWall, bool isFaint)
    {
        HudHelp keys = KrUIHUDController.Instance!.GetInChildren<HudHelp>()!;
        Rect list = keys.UiRect.OnScreen;
        // ViewRay takes shares of the display, hence the division. At 1.5 widths from its middle
        // the sign is a whole width beyond the list's edge.
        Ray sight = KrCameraManager.CurrentCamera!.ViewRay((list.Center + new Vector2(list.Width * widthsAside, 0)) / Display.Size);
        Resources.Create("MissionObjects/MachineTriggerIndicator", sight.At(Away), Quaternion.Identity);
        if (hasWall)
        {
            var wall = new SceneObject("Wall");
            // Halfway along the same ray, at 20 of 40, so the wall stands between camera and sign.
            wall.Transform.Position = sight.At(Away / 2);
            wall.Add<BoxCollider>(static box => box.Size = new(30, 30, 1));
        }
        GameLoop.Run(1, Clock.Step);
        Assert.Equal(isFaint, keys.Get<CanvasGroup>()!.Alpha < 0.9f);
    }

    /// <summary>Over a pit behind the machine it hung above the cab, as if it meant the house beyond.</summary>
    [Theory]
    [InlineData(5, false)]
    [InlineData(40, true)]
    public void A_sign_is_there_only_while_one_sees_the_ground_below_it(float away, bool isShown)
    {
        Ray sight = KrCameraManager.CurrentCamera!.ViewRay(new(0.5f));
        SceneObject sign = Resources.Create("MissionObjects/MachineTriggerIndicator", sight.At(away), Quaternion.Identity)!;
        GameLoop.Run(1, Clock.Step);
        Assert.Equal(isShown, sign.GetInChildren<MeshRenderer>()!.Enabled);
    }
}
