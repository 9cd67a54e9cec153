/*
 * Follows a KrUFO from its hiding place to a toilet and away again, and back to its place when
 * another game starts. The constructor gives the cargo system a row for the toilet, since the
 * tests create one by that id, and then initialises the visitor. Each test puts a toilet at a
 * chosen distance, calls OnDiscoverUfo and lets frames run before it looks at cargo, visitor and
 * scene.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>Somebody in the yard who has come for a site toilet.</summary>
public sealed class VisitorTests : CargoFixture
{
    private const string Toilet = "MobileToilet_01";

    private static readonly Vector3 hidingPlace = Middle + new Vector3(20, 0, 0);

    private readonly KrUFO visitor;

    public VisitorTests()
    {
        Cargo.cargoData = [.. Cargo.cargoData, Row(Toilet, 900, new(1.1f, 2.3f, 1.1f))];
        visitor = new SceneObject("visitor") { Transform = { Position = hidingPlace } }.Add<BoxCollider>().Object.Add<KrUFO>();
        visitor.Init();
    }

    protected override void AddMore() =>
        new SceneObject("fx").Add<KrVisualFxSystem>(static fx => fx.dayTimeCurve = Curve.Linear(0, 0, 1, 1));

    [Theory]
    [InlineData(60, true)]
    [InlineData(230, false)] // too far away
    public void ItTakesAToiletNearbyAndLeaves(float away, bool takes)
    {
        Cargo.InstantiateCargoObject(Toilet, hidingPlace + new Vector3(away, 0, 0), Quaternion.Identity);
        visitor.OnDiscoverUfo();
        Frames(100);
        Assert.Equal(takes ? 0 : 1, Cargo.GetCargosById(Toilet, excludeMissionObjects: true).Count);
        // A visitor that found nothing in reach stays active, which is why the far case ends here.
        Assert.Equal(!takes, visitor.IsActive);
        if (!takes) return;
        Frames(50 * 45);
        Assert.False(visitor.Object.ActiveSelf);
        // The cargo count above only shows that the toilet is no longer listed; this shows that
        // its mesh has left the scene too.
        Assert.DoesNotContain(Scenes.FindAll<MeshRenderer>(), static thing => thing.Object.Name == Toilet);
    }

    /// <summary>The world stays loaded when a game is left.</summary>
    [Fact]
    public void InTheNextGameItHidesInItsOldPlace()
    {
        Cargo.InstantiateCargoObject(Toilet, hidingPlace + new Vector3(30, 0, 0), Quaternion.Identity);
        visitor.OnDiscoverUfo();
        Frames(50 * 9);
        // Makes sure the visitor is on its way; otherwise the return to the hiding place would
        // prove nothing.
        Assert.True(Vector3.Distance(hidingPlace, visitor.Position) > 5);
        KrEvents.GameStarted.Fire(null, new KrGameStartedArgs(false));
        Frames(5);
        Assert.Equal(hidingPlace, visitor.Position);
        Assert.True(visitor.IsActive);
    }
}
