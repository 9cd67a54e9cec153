/*
 * Checks what KrCameraManager does when something other than the player moves the view: borrowed
 * cameras, eased moves, looks at a place and the free camera. A borrower hands over a callback
 * through SetCameraAction, which is called with the frames until ResetCameraAction or Stop ends
 * the loan. The tests pass frames and then read the position, direction and field of view of the
 * camera.
 */
using System.Collections;
using System.Numerics;
using Kr;
using Kr.Engine;
using static Kr.KrCameraMovementSmoothType;

namespace Game.Tests;

public sealed class CameraActionTests : CameraFixture
{
    private readonly List<string> told = [];

    /// <summary>
    /// Returns whether the camera was lent. Each call of the callback adds the name, so the list
    /// shows who had the camera and for how many frames.
    /// </summary>
    private bool Borrow(string name, bool isCinematic = false) =>
        Manager.SetCameraAction(_ => told.Add(name), hideUI: true, unscaledDeltaTime: false, isCinematic);

    [Fact]
    public void One_borrower_at_a_time_unless_it_announces_the_next()
    {
        Assert.True(Borrow("one", isCinematic: true));
        Assert.True(KrAdministration.CurrentState.HasFlag(KrAdministration.State.Cinematic));
        // Clears the Cinematic flag by hand, so the refusal of the second borrower must come from
        // the loan itself.
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Assert.False(Borrow("two"));
        Frames(1);
        KrCameraManager.CurrentCamera!.FieldOfView = 20;
        // Announcing a next action frees the camera for "three". The final reset below announces
        // none, so the callback stops and the field of view returns from 20 to 60.
        Manager.ResetCameraAction(waitForNextAction: true);
        Assert.True(Borrow("three"));
        Frames(1);
        Assert.Equal(["one", "three"], told);

        Manager.ResetCameraAction(waitForNextAction: false);
        Frames(2);
        Assert.Equal(["one", "three"], told);
        Assert.Equal(60, KrCameraManager.CurrentCamera.FieldOfView);
        Assert.True(Vector3.Distance(Eye.Position, Chase.Transform.Position) > 8);
    }

    [Fact]
    public void Whoever_leaves_the_game_in_a_film_does_not_come_back_into_it()
    {
        Assert.True(Borrow("film", isCinematic: true));
        // Stop is an enumerator and does nothing until it is stepped, so it is run to its end
        // here. It has to end both the film and the loan, or the next borrower would be refused.
        for (IEnumerator stop = Manager.Stop(); stop.MoveNext();) { }
        Assert.False(KrAdministration.CinematicActive);
        Assert.True(Borrow("next"));
        Manager.ResetCameraAction(waitForNextAction: false);
    }

    [Theory]
    [InlineData(Linear, 0.25f, 0.25f)]
    [InlineData(SmoothStep, 0.25f, 0.15625f)]
    [InlineData(SmootherStep, 0.25f, 0.103516f)]
    [InlineData(EaseInOutQuad, 0.25f, 0.125f)]
    [InlineData(EaseInOutQuad, 0.75f, 0.875f)]
    [InlineData(EaseInOutCubic, 0.25f, 0.0625f)]
    [InlineData(EaseInOutSine, 0.25f, 0.146447f)]
    [InlineData(EaseOutSine, 0.25f, 0.382683f)]
    public void Scripted_moves_ease(KrCameraMovementSmoothType type, float share, float expected)
    {
        // The time is given as a share of 8 seconds. SmoothStep at a quarter is 3 * 0.0625 - 2 *
        // 0.015625 = 0.15625. Times before the start or after the end are held at 0 and 1.
        Assert.Equal(expected, KrCameraManager.GetSplineValue(type, share * 8, 8), 0.0001f);
        Assert.Equal(0, KrCameraManager.GetSplineValue(type, -3, 8), 0.0001f);
        Assert.Equal(1, KrCameraManager.GetSplineValue(type, 9, 8), 0.0001f);
    }

    [Fact]
    public void Turns_to_a_place_even_while_the_game_is_paused()
    {
        // With the clock stopped the view still turns, but the field of view stays at 60. It
        // narrows to 55 once the clock runs, and widens again when the look ends.
        Clock.Scale = 0;
        Manager.LookAtCameraSetActive(true, Place + new Vector3(100, 0, 0));
        Frames(5);
        Assert.True(Eye.Forward.X > 0.9f);
        Assert.Equal(60, KrCameraManager.CurrentCamera!.FieldOfView);
        Clock.Scale = 1;
        Pass(1);
        Assert.Equal(55, KrCameraManager.CurrentCamera.FieldOfView);
        Manager.LookAtCameraSetActive(false, default);
        Pass(1);
        Assert.Equal(60, KrCameraManager.CurrentCamera.FieldOfView);
    }

    [Fact]
    public void Does_not_turn_to_a_place_behind_a_wall_right_before_it()
    {
        Pass(1);
        // The wall stands 6 metres away, between the camera and a place at 40 metres, so the view
        // has to stay on its old course along z.
        Wall(Eye.Position + new Vector3(6, 0, 0), new(1, 20, 20));
        Manager.LookAtCameraSetActive(true, Eye.Position + new Vector3(40, 0, 0));
        Frames(5);
        Assert.InRange(Eye.Forward.Z, 0.9f, 1);
    }

    [Fact]
    public void The_games_hints_turn_the_view_only_to_what_is_out_of_it()
    {
        Pass(1);
        Manager.LookAtPosition(Place + new Vector3(0, 2, 20));
        // The place ahead is in view already and leaves the angle at 0. The one at x = -30 lies to
        // the left, which is 270 degrees, counted clockwise from z.
        Assert.Equal(0, Manager.TargetLookAngle, 0.1f);
        Manager.LookAtPosition(Place + new Vector3(-30, 2, 0));
        Assert.Equal(270, Manager.TargetLookAngle, 0.1f);
    }

    [Fact]
    public void The_free_camera_flies_off_and_brings_the_machine()
    {
        Manager.ToggleDebugCamera();
        Vector3 start = Eye.Position;
        Buttons.Press(KeyCode.W);
        Pass(1);
        Assert.InRange(Vector3.Distance(start, Eye.Position), 8, 15);
        Assert.False(Machine.IsActive);
        // The machine is hidden during the flight. Leaving the free camera must show it again
        // within 4 metres of this point, and not where it was left.
        Vector3 there = Eye.Position;
        Buttons.Press(KeyCode.Space);
        Frames(2);
        Assert.False(Manager.DebugCameraActive);
        Assert.True(Machine.IsActive);
        Assert.InRange(Vector3.Distance(there, Machine.GetPosition()), 0, 4);
    }
}
