using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Content.Tests;

/// <summary>What has to be true of every kind of cargo, however many there are.</summary>
public sealed class CargoTests : IDisposable
{
    private readonly List<string> errors = [];

    public CargoTests()
    {
        GameLoop.Reset();
        Log.Received += Note;
        Kr.Content.AllModels.Register();
        Kr.Content.Sounds.AllSounds.Register();
        new SceneObject("ground").Add<KrTerrainManager>();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
    }

    public static TheoryData<string> Kinds => [.. Goods.Cargo.Select(static good => good.Id)];

    public void Dispose()
    {
        Log.Received -= Note;
        GameLoop.Reset();
    }

    private void Note(LogMessage message)
    {
        if (message.Kind != LogKind.Info) errors.Add(message.Text);
    }

    [Fact]
    public void Every_kind_is_known_once() =>
        Assert.Equal(Goods.Cargo.Length, Goods.Cargo.DistinctBy(static good => good.Id).Count());

    [Theory, MemberData(nameof(Kinds))]
    public void A_kind_has_all_that_the_player_sees_and_uses(string id)
    {
        Assert.True(Enum.TryParse(id, out KrText _), "it has no name");
        string picture = Path.Combine(AppContext.BaseDirectory, "assets", "UI", "Cargo", id + ".webp");
        Assert.True(File.Exists(picture), "it has no picture for cards");
        KrCargoObject.CargoData entry = KrCargoManager.Instance.GetCargoData(id)!;
        KrCargoObject piece = Resources.Create(entry.loadingPath)!.Get<KrCargoObject>()!;
        Assert.Equal(id, piece.cargoID);
        Assert.NotEmpty(piece.connectionPoints);
        Assert.Empty(errors);
    }

    /// <summary>The concrete comes down a chute, so it lands beyond the end of that.</summary>
    [Fact]
    public void A_bucket_takes_concrete_wherever_that_falls_into_its_mouth()
    {
        const float Aside = 0.48f, High = 1.6f;
        KrCargoObject.CargoData entry = KrCargoManager.Instance.GetCargoData("ConcreteBucket01")!;
        KrCargoObject bucket = Resources.Create(entry.loadingPath)!.Get<KrCargoObject>()!;
        Vector3 mouth = bucket.Transform.ToWorldPoint(new(0, High, 0));
        foreach (Vector3 way in new[] { Vector3.Zero, Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ })
        {
            bool isCaught = Physics.Raycast(mouth + way * Aside, -Vector3.UnitY, out RayHit hit, High,
                KrLayerManager.Mask(KrLayer.PavingGround), TriggerQuery.Ignore);
            Assert.True(isCaught && hit.Collider.Get<KrConcreteGathererComponent>(), $"what falls {way * Aside} m aside is lost");
        }
    }
}
