using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.Localization;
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
}
