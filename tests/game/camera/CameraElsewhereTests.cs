using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.UI;

namespace Game.Tests;

/// <summary>The views that leave the machine: the map and the showroom.</summary>
public sealed class CameraElsewhereTests : CameraFixture
{
    private void OpenMap()
    {
        Pass(0.5f);
        KrAdministration.CurrentState |= KrAdministration.State.Map;
        Clock.Scale = 0;
        Manager.mapCamConfiguration.floorBoundsMin = new(-500, 0, -500);
        Manager.mapCamConfiguration.floorBoundsMax = new(500, 0, 500);
        Manager.mapCamConfiguration.highBoundsMin = new(-500, 0, -500);
        Manager.mapCamConfiguration.highBoundsMax = new(500, 0, 500);
        Manager.EnableMapCamera(true);
        Pass(3);
    }

    /// <summary>Where the middle of the picture meets the height of the map's plane.</summary>
    private static Vector3 Seen => Eye.Position + Eye.Forward * ((Eye.Position.Y - Place.Y) / -Eye.Forward.Y);

    [Fact]
    public void The_map_shows_the_machine_from_high_above_with_north_up()
    {
        float shadows = PictureSettings.ShadowDistance;
        OpenMap();
        Assert.InRange(Eye.Position.Y, 180, 260);
        Assert.Equal(0, Turn.Difference(0, Turn.ToEuler(Eye.Rotation).Y), 1f);
        Assert.InRange(Vector3.Distance(Seen, Place), 0, 5);
        Assert.Equal(0u, KrCameraManager.CurrentCamera!.LayerMask & 1u << (int)KrLayer.NPC_Systems);

        Manager.EnableMapCamera(false);
        Clock.Scale = 1;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Pass(3);
        Assert.InRange(Vector3.Distance(Eye.Position, Chase.Transform.Position), 5, 25);
        Assert.True(Eye.Forward.Z > 0.5f);
        Assert.Equal(shadows, PictureSettings.ShadowDistance);
        Assert.Equal(uint.MaxValue, KrCameraManager.CurrentCamera.LayerMask);
    }

    /// <summary>The view glided there from afar, and began in a house.</summary>
    [Fact]
    public void Who_goes_to_a_place_from_the_map_sees_his_machine_from_behind_at_once()
    {
        OpenMap();
        Machine.SetObject(Place, Turn.Euler(0, 90, 0), SetObjectParams.None, ResetObjectType.SetPosition);
        Manager.EnableMapCamera(false);
        Clock.Scale = 1;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Manager.Settle();
        Vector3 first = Eye.Position;
        Vector3 ahead = Eye.Forward;
        Pass(3);
        Assert.InRange(Vector3.Distance(first, Eye.Position), 0, 0.5f);
        Assert.True(ahead.X > 0.7f && Vector3.Dot(ahead, Eye.Forward) > 0.99f, $"{ahead}, then {Eye.Forward}");
    }

    /// <summary>He has sold the machine, or sent it to the hall, whose seat he left on the map.</summary>
    [Fact]
    public void The_camera_outlives_a_seat_that_the_player_has_left_on_the_map()
    {
        Manager.SwitchCameraTarget(Cab, clear: true);
        OpenMap();
        Manager.SwitchCameraTarget(Chase, clear: true);
        Manager.EnableMapCamera(false);
        Cab.Object.Destroy();
        Frames(2);
        Assert.True(KrCameraManager.CurrentCamera);
    }

    [Fact]
    public void The_map_is_dragged_coasts_and_comes_back_from_its_edge()
    {
        OpenMap();
        Mouse.MoveTo(new(800, 300));
        Buttons.Press(KeyCode.MouseLeft);
        Frames(1);
        for (int i = 1; i <= 15; i++)
        {
            Mouse.MoveTo(new(800 - i * 10, 300));
            Frames(1);
        }
        float dragged = Seen.X;
        Assert.True(dragged > Place.X + 10, $"{dragged}");
        Buttons.Release(KeyCode.MouseLeft);
        Pass(0.2f);
        Assert.True(Seen.X > dragged + 1);

        Manager.MapCamJumpToPosition(new(510, 10, 0), 400);
        Pass(5);
        Assert.InRange(Seen.X, 400, 505);
        Assert.InRange(Manager.ZoomDistance, 395, 400);
    }

    [Fact]
    public void The_showroom_is_seen_all_round()
    {
        new SceneObject("hall").Add<KrVehicleHallController>(hall =>
        {
            hall.cameraWay = [new(900, 3, 890), new(910, 3, 900), new(900, 3, 910), new(890, 3, 900)];
            hall.lookWay = [new(900, 1, 900)];
        });
        Manager.ShakeCamera(5, 0.3f); // he has just run into something
        Pass(0.5f);
        KrAdministration.CurrentState |= KrAdministration.State.VehicleHall;
        Manager.SetVehicleHallActive(true);
        Frames(1);
        Assert.Equal(new(900, 3, 890), Eye.Position);
        Mouse.MoveTo(new(600, 300));
        Buttons.Press(KeyCode.MouseLeft);
        Frames(1);
        for (int i = 1; i <= 60; i++)
        {
            Mouse.MoveTo(new(600 - i * 10, 300));
            Frames(1);
        }
        Pass(2);
        Assert.InRange(Vector3.Distance(Eye.Position, new(900, 3, 900)), 8, 12);
        Assert.True(Eye.Position.X > 904, $"{Eye.Position}");
        Assert.True(Vector3.Dot(Eye.Forward, Vector3.Normalize(new Vector3(900, 1, 900) - Eye.Position)) > 0.99f);

        Manager.SetVehicleHallActive(false);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Pass(2);
        Assert.InRange(Vector3.Distance(Eye.Position, Chase.Transform.Position), 5, 25);
    }

    [Fact]
    public void Looking_and_steering_make_no_garbage()
    {
        Machine.DeactivateMachine(); // its parts tell what they do, and texts cost memory
        Buttons.Press(KeyCode.W);
        Mouse.MoveTo(new(640, 360));
        Buttons.Press(KeyCode.MouseRight);
        Frames(50);
        Assert.Equal(0, Garbage.Of(static () => Frames(50)));
    }
}
