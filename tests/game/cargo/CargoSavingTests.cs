using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Persistence;

namespace Game.Tests;

public class CargoSavingTests : CargoFixture
{
    /// <summary>Saves the company, leaves the game and loads it again.</summary>
    private static void SaveAndLoad()
    {
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        LeaveAndLoad();
    }

    private static void LeaveAndLoad()
    {
        Run(Cargo.Stop());
        Run(Cargo.SetInitialValues());
        Reload();
        Cargo.LoadCargoFromPersistence(clear: false);
        Frames(3);

        static void Run(System.Collections.IEnumerator steps)
        {
            while (steps.MoveNext()) { }
        }
    }

    [Fact]
    public void Everything_is_found_again_where_it_was()
    {
        KrCargoManager.CargoRef near = Put(Bricks, 10);
        KrCargoManager.CargoRef far = Put(Beam, 400);
        Cargo.InstantiateCargoObject(Bricks, Middle + new Vector3(30, 0, 0), Turn.Euler(0, 30, 0), "guest", "walls", "house");
        Cargo.AddCargoToStorage(Beam, 4);
        Frames(60);
        Dictionary<string, (Vector3, Quaternion)> before = Cargo.CargoObjects.ToDictionary(static entry => entry.Key, static entry => PoseOf(entry.Value));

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

        Cargo.DestroyCargoObject(carried.data.cargoUID);
        KrCargoManager.CargoRef? back = Cargo.AddFromPersistence(kept, Cargo.CargoParent, isLoaded: false);
        truck.Connect(back!.obj);
        Assert.Single(truck.CargoObjects);
        Assert.Equal(2, Cargo.CargoObjects.Count);
    }
}
