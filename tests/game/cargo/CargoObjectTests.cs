using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Game.Tests;

public class CargoObjectTests : CargoFixture
{
    [Theory]
    [InlineData(39, false)]
    [InlineData(41, true)]
    [InlineData(-41, true)]
    [InlineData(180, true)]
    public void Only_what_lies_on_its_side_is_put_upright(float tilt, bool canBeReset)
    {
        KrCargoObject piece = Put(Bricks, 10, height: 5).obj!;
        piece.DeactivateRigidbody(KrCargoObject.CargoState.IsStatic);
        piece.Transform.Rotation = Turn.Euler(tilt, 0, 0);
        Assert.Equal(canBeReset, piece.GetContextItems()[0].itemEnabled);
        Vector3 before = piece.Transform.Position;
        piece.ResetObject();
        Assert.Equal(canBeReset ? 0.5f : 0, piece.Transform.Position.Y - before.Y, 3);
        Assert.Equal(canBeReset, Vector3.Transform(Vector3.UnitY, piece.Transform.Rotation).Y > 0.999f);

        piece.Transform.Rotation = Turn.Euler(tilt, 0, 0);
        piece.SetForceStatic(true);
        Assert.False(piece.GetContextItems()[0].itemEnabled);
    }

    [Fact]
    public void The_menu_offers_what_can_be_done_now()
    {
        KrCargoManager.CargoRef piece = Put(Bricks);
        Assert.Equal([Cargo_Reset, Cargo_HookInfo, Cargo_Destroy, Cargo_Store, None], Functions(piece));
        Assert.Equal([Cargo_HookInfo, Cargo_Destroy, Cargo_Store], Enabled(piece));

        KrCargoAreaMobile area = new SceneObject("truck").Add<KrCargoAreaMobile>();
        piece.obj!.owningLoadingComponent = area;
        Assert.Equal(Cargo_FixateCargo, Functions(piece)[^1]);
        piece.obj.owningLoadingComponent = null;

        piece.data.isMissionObject = true;
        Assert.Equal([Cargo_HookInfo], Enabled(piece));
    }

    /// <summary>"Throw away" lies beside "To the warehouse", and a beam for 2,000 was gone at once.</summary>
    [Fact]
    public void Nothing_is_thrown_away_before_the_player_has_said_yes()
    {
        Action? yes = null;
        void Note(KrUIWindowData window) => yes = (window as KrUIConfirmWindow.KrUIConfirmWindowData)?.actionAccept;
        KrCargoManager.CargoRef piece = Put(Bricks);
        KrUIWindowController.Requested += Note;
        piece.obj!.GetContextItems().Single(static item => item.Function == Cargo_Destroy).callback();
        KrUIWindowController.Requested -= Note;
        Assert.Single(Cargo.GetCargosById(Bricks, excludeMissionObjects: false));
        yes!();
        Assert.Empty(Cargo.GetCargosById(Bricks, excludeMissionObjects: false));
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(200, 1)]
    public void A_piece_that_a_machine_has_brought_somewhere_counts_as_delivered(float way, int delivered)
    {
        KrCargoObject piece = Put(Bricks).obj!;
        KrVehicle truck = new SceneObject("truck").Add<KrVehicle>();
        piece.owningLoadingComponent = truck.Object.Add<KrCargoAreaMobile>(area => area.machine = truck);
        piece.Transform.Position += new Vector3(way, 0, 0);
        piece.owningLoadingComponent = null;
        Assert.Equal(delivered, Profile.Data.PlayerStats.TransportedCargos);
    }

    private static Function[] Functions(KrCargoManager.CargoRef piece) =>
        [.. piece.obj!.GetContextItems().Select(static item => item.Function)];

    private static Function[] Enabled(KrCargoManager.CargoRef piece) =>
        [.. piece.obj!.GetContextItems().Where(static item => item.itemEnabled).Select(static item => item.Function)];

    [Fact]
    public void A_hook_feels_the_size_of_a_piece_too()
    {
        KrCargoObject piece = Put(Bricks).obj!;
        piece.data = new() { id = Bricks, dimensions = new(2, 1, 3) };
        piece.mass = 40;
        piece.ConnectCargo(true);
        Assert.Equal((40.18f, true), (piece.Body!.Mass, piece.IsHooked));
        piece.ConnectCargo(false);
        Assert.Equal((40, false), (piece.Body!.Mass, piece.IsHooked));
    }

    [Fact]
    public void Scenery_made_of_cargo_is_solid_and_nobody_can_take_it()
    {
        KrCargoManager.CargoRef piece = Put(Bricks);
        SceneObject copy = Cargo.GetStaticObject(piece.obj!, destroyOriginal: true)!;
        Frames(2);
        Assert.Equal(Middle + new Vector3(10, 0, 0), copy.Transform.Position);
        Assert.False(copy.Get<KrCargoObject>());
        Assert.False(copy.FindChild("HookTrigger"));
        Assert.Contains(copy.GetAllInChildren<BoxCollider>(), static box => !box.IsTrigger);
        Assert.Empty(Cargo.CargoObjects);

        Cargo.GetCargoData(Bricks)!.useTriggerForStaticCopy = true;
        SceneObject hollow = Cargo.GetStaticObject(Bricks)!;
        Frames(2);
        Assert.NotEmpty(hollow.GetAllInChildren<BoxCollider>());
        Assert.All(hollow.GetAllInChildren<BoxCollider>(), static box =>
            Assert.Equal((true, (int)KrLayer.CargoObject), (box.IsTrigger, box.Object.Layer)));
    }

    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(1, 0, false)] // the faces touch
    [InlineData(1.01f, 0, true)]
    [InlineData(1.05f, 90, false)]
    [InlineData(1.11f, 90, true)]
    public void A_piece_needs_room_also_beside_what_is_far_away(float away, float turn, bool isFree)
    {
        Vector3 place = Middle + new Vector3(400, 3, 0);
        Put(Bricks, 400, height: 3);
        Assert.Equal(isFree, Cargo.IsPointFree(Bricks, place + new Vector3(away, 0, 0), Turn.Euler(0, turn, 0)));
    }

    [Fact]
    public void The_nearest_piece_is_one_that_can_be_taken()
    {
        KrCargoManager.CargoRef first = Put(Bricks, 10);
        Put(Bricks, -10);
        Put(Bricks, 150);
        Assert.Same(first, Cargo.NearestCargoToPosition(first.Position with { X = Middle.X }));
        Assert.Equal(2, Cargo.GetCargosInRange(Middle, 10).Length);
    }
}
