using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class CameraPlaceTests : CameraFixture
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Comes_in_front_of_a_bank_and_returns_when_it_is_gone(bool keepsPictureClear)
    {
        Manager.useLineCast = keepsPictureClear;
        Chase.zoomMin = 3;
        Wall(Place + new Vector3(0, 3, -6), new(20, 6, 1), KrLayer.DigableGround);
        Pass(1);
        Assert.InRange(Eye.Position.Z, Place.Z - 5.5f, Place.Z - 4);
        SceneObject.Find("wall")!.Destroy();
        Pass(2.5f);
        Assert.InRange(Eye.Position.Z, Place.Z - 10.1f, Place.Z - 9);
    }

    /// <summary>The house fades.</summary>
    [Fact]
    public void Keeps_its_place_while_a_house_stands_between()
    {
        Pass(1);
        Vector3 usual = Eye.Position;
        Wall(Place + new Vector3(0, 10, -10), new(20, 20, 10));
        Pass(2);
        Assert.InRange(Vector3.Distance(usual, Eye.Position), 0, 0.1f);
    }

    /// <summary>From outside, what stands before the machine fades. In the cab that would be its own wheel.</summary>
    [Fact]
    public void From_the_seat_nothing_fades()
    {
        MeshRenderer thing = Thing(Place - 1.5f * Vector3.UnitZ, new(0.3f, 4, 0.3f));
        Machine.MachineBounds[2].Z = Machine.MachineBounds[3].Z = -8; // a long one
        Pass(1);
        Assert.Equal(0, thing.Shown);
        Manager.SwitchCameraTarget(Cab, clear: true);
        Pass(1);
        Assert.Equal(1, thing.Shown);
    }

    /// <summary>A container beside a crane's hook was cut open, for it stood before the crane itself, far outside of the picture.</summary>
    [Theory, InlineData(0, 0), InlineData(60, 1)]
    public void Only_what_hides_something_in_the_picture_fades(float ahead, float expected)
    {
        KrCameraTargetOrbit view = View<KrCameraTargetOrbit>(Body.Object, KrMachineState.Drive, view => view.machine = Machine);
        view.Transform.LocalPosition = new(0, 2, ahead);
        Manager.SwitchCameraTarget(view, clear: true);
        Pass(1);
        MeshRenderer container = Thing(Vector3.Lerp(Eye.Position, Place, 0.5f) with { Y = Place.Y }, new(2, 5, 2));
        Pass(1);
        Assert.Equal(expected, container.Shown);
    }

    /// <summary>Behind a truck that was brought to a hotel's shell, the camera stood among its pillars.</summary>
    [Theory, InlineData(9.3f, 0), InlineData(4.5f, 2)]
    public void What_carries_others_only_vanishes_while_the_camera_stands_in_it(float behind, float expected)
    {
        Pass(1);
        MeshRenderer shell = Thing(Place - behind * Vector3.UnitZ, new(20, 20, 4));
        shell.CarriesThings = true;
        Pass(2);
        Assert.Equal(expected, shell.Shown);
    }

    /// <summary>A site's fences are one thing. They vanished around a crane once its end among them had left the picture.</summary>
    [Fact]
    public void What_is_all_around_one_end_of_the_machine_only_has_a_gap_also_while_that_is_out_of_the_picture()
    {
        Vector3 rear = new(30, 0, -8);
        Machine.MachineBounds[2] = Machine.MachineBounds[3] = rear;
        Pass(1);
        Assert.False(Manager.CameraFrustum.IsSphereInFrustum(Place + rear / 2, 1));
        MeshRenderer fences = Thing(Place + new Vector3(14, 0, -5), new(32, 5, 6));
        Pass(1);
        Assert.Equal(2, fences.Shown);
    }

    private static MeshRenderer Thing(Vector3 foot, Vector3 size) => new SceneObject("thing").Add<MeshRenderer>(thing =>
    {
        thing.Transform.Position = foot;
        thing.Mesh = new("box") { Bounds = new(2 * Vector3.UnitY, size) };
        thing.Material = new("World");
    });

    [Fact]
    public void Looks_down_where_there_is_no_room_behind_the_machine()
    {
        Manager.SetCameraTo(25, 0, 10);
        Wall(Place + new Vector3(0, 4, -4), new(20, 8, 1), KrLayer.DigableGround);
        Pass(3);
        Assert.InRange(Eye.Position.Z, Place.Z - 3.5f, Place.Z - 1);
        Assert.InRange(Eye.Position.Y, Place.Y + 5, Place.Y + 10);
        Assert.InRange(Turn.ToEuler(Eye.Rotation).X, 50, 71);
        SceneObject.Find("wall")!.Destroy();
        Pass(6);
        Assert.Equal(25, Turn.ToEuler(Eye.Rotation).X, 1f);
    }

    /// <summary>Nothing happened at first, and once the bank was passed, the player saw nothing but sky and didn't know why.</summary>
    [Fact]
    public void Turning_down_a_view_that_a_bank_holds_up_has_no_late_effect()
    {
        Manager.SetCameraTo(40, 0, 10);
        Body.IsKinematic = true;
        Wall(Place + new Vector3(0, 6, -4), new(20, 12, 1), KrLayer.DigableGround);
        Pass(3);
        float heldUp = Turn.ToEuler(Eye.Rotation).X;
        Assert.InRange(heldUp, 50, 76);
        Manager.UpdateTiltRoation(-20, 1);
        Pass(3);
        Assert.Equal(heldUp, Turn.ToEuler(Eye.Rotation).X, 1f);
        SceneObject.Find("wall")!.Destroy();
        Pass(6);
        Assert.Equal(40, Turn.ToEuler(Eye.Rotation).X, 1f);
        Manager.UpdateTiltRoation(-20, 1);
        Pass(3);
        Assert.Equal(20, Turn.ToEuler(Eye.Rotation).X, 1f);
    }

    [Theory]
    [InlineData(15, 12)]
    [InlineData(-15, 0)]
    public void Looks_down_a_slope_with_the_machine(float noseDown, float expected)
    {
        Body.Transform.Rotation = Turn.Euler(noseDown, 0, 0);
        Pass(3);
        Assert.Equal(expected, Turn.ToEuler(Eye.Rotation).X, 1f);
    }

    [Fact]
    public void Passes_lamp_posts_without_a_jump()
    {
        Pass(1);
        Wall(Place + new Vector3(-1.5f, 3, -6), new(0.4f, 6, 0.4f));
        Wall(Place + new Vector3(1.5f, 3, -9.4f), new(0.4f, 6, 0.4f));
        Vector3 before = Eye.Position - Chase.Transform.Position;
        for (int i = 0; i < 100; i++)
        {
            Body.Transform.Position = Place + new Vector3((i - 50) * 0.05f, 0, 0);
            Frames(1);
            Assert.InRange(Vector3.Distance(before, Eye.Position - Chase.Transform.Position), 0, 0.01f);
        }
    }

    [Fact]
    public void Waits_outside_of_something_solid_that_it_would_enter()
    {
        Pass(0.5f);
        KrLayerManager.Instance.cameraSphereCollision = KrLayerManager.Mask(KrLayer.Water);
        Manager.cameraCollision!.Init();
        Vector3 before = Eye.Position;
        Wall(Eye.Position - new Vector3(0, 0, 2), new(20, 20, 3), KrLayer.Water);
        Body.Transform.Position -= new Vector3(0, 0, 1);
        Pass(0.5f);
        Assert.Equal(before, Eye.Position);
        Body.Transform.Position += new Vector3(0, 0, 40);
        Frames(1);
        Assert.InRange(Vector3.Distance(Eye.Position, Chase.Transform.Position), 9, 25.1f);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(12, true)]
    public void Rises_above_low_ground_and_comes_in_front_of_a_high_bank(float height, bool isInFront)
    {
        var ground = new SceneObject("ground") { Layer = (int)KrLayer.DigableGround };
        ground.Transform.Position = Place + new Vector3(-20, 0, -25);
        float[] heights = [.. Enumerable.Range(0, 41 * 41).Select(i => i / 41 < 20 ? height : 0)]; // begins 5 m behind the machine
        ground.Add<GroundCollider>(g => g.Size = 40).SetHeights(heights);
        Manager.SetLookAngle(0);
        Chase.tiltImpact = Curve.Linear(0, -6, 20, -6);
        Pass(1);
        Assert.Equal(isInFront, Eye.Position.Z > Place.Z - 5.1f);
        Assert.True(isInFront || Eye.Position.Y >= Place.Y + height + 0.25f, $"{Eye.Position}");
        Assert.False(Physics.Linecast(Eye.Position, Chase.Transform.Position, out _, KrLayerManager.Earth));
    }

    [Fact]
    public void Obstacles_are_measured_from_the_end_and_ground_from_the_start()
    {
        KrCameraCollisionCheck check = Manager.cameraCollision!;
        Wall(new(200, 50, 202.5f), new(4, 4, 1), KrLayer.DigableGround);
        Wall(new(300, 50, 302.5f), new(4, 4, 1), KrLayer.DigableGround);
        Assert.Equal(8, check.SimpleCollision(new(200, 50, 200), new(200, 50, 210)), 0.01f);
        Assert.Equal(2, check.SimpleTerrainCollision(new(300, 50, 300), new(300, 50, 310)), 0.01f);
    }

    [Fact]
    public void Concrete_that_is_being_poured_is_no_ground()
    {
        Wall(new(200, 50, 202.5f), new(4, 4, 1), KrLayer.DigableGround).Add<KrConcreteLogicParent>();
        Assert.Equal(0, Manager.cameraCollision!.SimpleCollision(new(200, 50, 200), new(200, 50, 210)));
    }

    [Theory]
    [InlineData(0, 10, 2)]   // across the whole picture, 3 m from the nearest place
    [InlineData(5.1f, 10, 2)] // reaches only into a corner
    [InlineData(6, 10, 0)]
    public void The_corners_of_the_picture_count(float side, float width, float expected)
    {
        Transform pivot = new SceneObject("pivot").Transform;
        pivot.Position = new(200, 50, 200);
        KrCameraManager.CurrentCamera!.Near = 0.3f; // the picture is 0.31 m to each side
        Wall(new(200 + side, 50, 196.4f + 0.3f), new(width, 10, 1), KrLayer.DigableGround);
        float nearer = Manager.cameraCollision!.NearClipPlaneCollisionCheck(new(200, 50, 195), new(200, 50, 200.5f), 0.5f, pivot);
        Assert.Equal(expected, nearer, 0.2f);
    }

    [Fact]
    public void A_drag_turns_by_150_degrees_at_most_and_the_tilt_stays_in_its_limits()
    {
        Manager.UpdateRotation(1000, 3);
        Assert.Equal(150, Manager.TargetLookAngle, 0.1f);
        Chase.tiltImpact = Curve.Linear(0, 0, 20, 40);
        Manager.UpdateTiltRoation(-500, 1);
        Assert.Equal(20, Manager.TargetTiltAngle, 0.5f);
        Manager.UpdateTiltRoation(500, 1);
        Assert.Equal(60, Manager.TargetTiltAngle);
    }

    [Fact]
    public void Shaking_ends_where_it_began()
    {
        Manager.ShakeCamera(3, 0.5f);
        float farthest = 0;
        for (int i = 0; i < 25; i++)
        {
            Frames(1);
            farthest = MathF.Max(farthest, Eye.LocalPosition.Length());
        }
        Assert.InRange(farthest, 0.01f, 3);
        Pass(20);
        Assert.Equal(Vector3.Zero, Eye.LocalPosition);
    }

    [Fact]
    public void The_world_is_drawn_up_to_three_levels_coarser_than_the_screen()
    {
        float before = PictureSettings.Resolution;
        var resolution = new KrCameraResolution { res = [new("a", 320), new("b", 640), new("c", 960), new("d", 1280), new("e", 2560)] };
        resolution.SetResolution(KrQualitySettings.KrResolutionSettings.Medium);
        Assert.Equal((0.5f, true, true), (PictureSettings.Resolution, resolution.CanBeReduced, resolution.CanBeIncreased));
        resolution.SetResolution(KrQualitySettings.KrResolutionSettings.Low);
        Assert.Equal((0.25f, false, true), (PictureSettings.Resolution, resolution.CanBeReduced, resolution.CanBeIncreased));
        resolution.SetResolution(KrQualitySettings.KrResolutionSettings.Ultra);
        Assert.Equal((1, true, false), (PictureSettings.Resolution, resolution.CanBeReduced, resolution.CanBeIncreased));
        new KrCameraResolution { res = [] }.Increase();
        Assert.Equal(1, PictureSettings.Resolution);
        PictureSettings.Resolution = before;
    }
}
