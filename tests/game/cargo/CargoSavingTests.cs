using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Persistence;

namespace Game.Tests;

public class CargoSavingTests : CargoFixture
{
    [Fact]
    public void Everything_is_found_again_where_it_was()
    {
        KrCargoManager.CargoRef near = Put(Bricks, 10);
        KrCargoManager.CargoRef far = Put(Beam, 400);
        Cargo.InstantiateCargoObject(Bricks, Middle + new Vector3(30, 0, 0), Turn.Euler(0, 30, 0), "guest", "walls", "house");
        Cargo.AddCargoToStorage(Beam, 4);
        Frames(60);
        Dictionary<string, (Vector3, Quaternion)> before = Cargo.CargoObjects.ToDictionary(static entry => entry.Key,
            static entry => PoseOf(entry.Value));

        SaveAndLoad();

        Assert.Equal(before.Keys.Order(), Cargo.CargoObjects.Keys.Order());
        foreach ((string uid, (Vector3 place, Quaternion turn)) in before)
        {
            Assert.InRange(Vector3.Distance(place, Cargo.CargoObjects[uid].Position), 0, 0.02f);
            Assert.InRange(MathF.Abs(Quaternion.Dot(turn, Cargo.CargoObjects[uid].Rotation)), 0.9999f, 1.0001f);
        }
        Assert.True(Cargo.GetCargoByUID(near.data.cargoUID)!.obj);
        Assert.False(Cargo.GetCargoByUID(far.data.cargoUID)!.obj);
        Assert.Equal(["guest"], Cargo.GetMissionCargos("walls", "house"));
        Assert.Equal(4, Cargo.GetStoredCargoAmount(Beam));
    }

    private static (Vector3 Place, Quaternion Turn) PoseOf(KrCargoManager.CargoRef piece) => (piece.Position, piece.Rotation);

    [Fact]
    public void What_a_carrier_holds_is_left_to_its_own_record()
    {
        KrCargoManager.CargoRef carried = Put(Bricks);
        KrCargoManager.CargoRef free = Put(Bricks, 20);
        Carrier truck = new SceneObject("truck").Add<Carrier>();
        truck.Connect(carried.obj);
        KrCargoPersistence kept = carried.obj!.GeneratePersistenceData(isInstantiated: true);
        Assert.Equal([free.data.cargoUID], Cargo.GetCargoPersistence().Select(static record => record.cargoUID));

        truck.Object.Destroy(); // without letting go: nobody else will save the piece
        Assert.Equal(2, Cargo.GetCargoPersistence().Count);
        Frames(3);
        Assert.True(carried.obj && carried.IsFree);

        truck = new SceneObject("truck").Add<Carrier>();
        Cargo.DestroyCargoObject(carried.data.cargoUID);
        KrCargoManager.CargoRef? back = Cargo.AddFromPersistence(kept, Cargo.CargoParent, isLoaded: false);
        truck.Connect(back!.obj);
        Assert.Single(truck.CargoObjects);
        Assert.Equal(2, Cargo.CargoObjects.Count);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void What_lies_in_a_rack_stays_in_it(bool isFarAway, bool isTiedDown)
    {
        KrCargoManager.CargoRef rack = Put(Rack, 30);
        KrCargoFrameComponent frame = rack.obj!.CargoFrame!;
        string[] content = [Put(Beam, 10).data.cargoUID, Put(Beam, 20).data.cargoUID];
        foreach (string uid in content) frame.Connect(Cargo.GetCargoByUID(uid)!.obj);
        if (isTiedDown) frame.FixateCargosToggle();
        if (isFarAway) Go(400);

        Assert.Equal(rack.data.cargoUID, Assert.Single(Cargo.GetCargoPersistence()).cargoUID);
        SaveAndLoad();
        Assert.Equal(3, Cargo.CargoObjects.Count);
        Go(0);

        frame = Cargo.GetCargoByUID(rack.data.cargoUID)!.obj!.CargoFrame!;
        Assert.Equal(content, frame.CargoObjects.Select(static piece => piece!.CargoUID));
        Assert.Equal(isTiedDown, frame.CargosFixated);
        Assert.All(frame.CargoObjects, piece => Assert.Equal((true, isTiedDown), (piece!.IsLoaded, piece.IsFixated)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    public void A_rack_that_is_stored_leaves_its_content_behind(float distance)
    {
        KrCargoManager.CargoRef rack = Put(Rack, 30);
        KrCargoManager.CargoRef beam = Put(Beam, 10);
        rack.obj!.CargoFrame!.Connect(beam.obj);
        Go(distance);
        Assert.True(Cargo.StoreCargo(rack));
        Go(0);
        Assert.Same(beam, Assert.Single(Cargo.CargoObjects.Values));
        Assert.True(beam.obj && beam.IsFree);
    }
}
