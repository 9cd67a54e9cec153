/*
 * Checks ray casts, collision and trigger relays, and box bounds against a small scene built in
 * code. Box makes an object with a unit-sized box collider unless a callback changes it, and the
 * tests place such objects, let GameLoop run and look at the outcome. The scene lives in static
 * state behind GameLoop, so it is reset before and after a test. Listener stands at the end of the
 * relay path and writes down what reaches it.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.KrPhysics;

namespace Game.Tests;

public sealed class CorePhysicsTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance for each test, so this reset and the one in Dispose enclose
    /// every test in the class.
    /// </summary>
    public CorePhysicsTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    private static SceneObject Box(string name, Vector3 place, Action<BoxCollider>? set = null)
    {
        var box = new SceneObject(name);
        box.Transform.Position = place;
        box.Add<BoxCollider>(set ?? (_ => { }));
        return box;
    }

    [Fact]
    public void A_ray_stays_with_what_it_hit_until_it_is_reset()
    {
        SceneObject ground = Box("ground", Vector3.One);
        KrRoutineRunner runner = ground.Add<KrRoutineRunner>();
        var ray = new KrRaycast();
        var from = new Vector3(1, 5, 1);

        Assert.True(ray.Fire<KrRoutineRunner>(from, -Vector3.UnitY, 10));
        Assert.Same(runner, ray.component);
        // The ground is centred at y = 1 and is one unit high, so a ray from y = 5 meets its top
        // at 1.5.
        Assert.Equal(1.5f, ray.hit.Point.Y, 1e-3f);

        SceneObject truck = Box("truck", new(1, 3, 1));
        // The truck now stands nearer to the origin of the ray, yet the earlier hit is kept. After
        // Reset the same ray finds the truck.
        Assert.True(ray.Fire(from, -Vector3.UnitY, 10));
        Assert.Same(ground, ray.hit.Collider.Object);
        ray.Reset();
        Assert.True(ray.Fire<KrRoutineRunner>(from, -Vector3.UnitY, 10));
        Assert.Same(truck, ray.hit.Collider.Object);
        Assert.False(ray.hasComponent);

        truck.Destroy();
        // No Reset comes before this call. A kept hit must give way once its object is destroyed.
        Assert.True(ray.Fire(from, -Vector3.UnitY, 10));
        Assert.Same(ground, ray.hit.Collider.Object);
        // Both casts must miss: the first starts above both places and looks up, the second has no
        // direction at all.
        Assert.False(ray.Fire(from, Vector3.UnitY, 10) || ray.Fire(from, Vector3.Zero, 10));
    }

    /// <summary>
    /// Keeps a text for each callback that arrives. The "stay" entries are there to be missed:
    /// neither relay is asked for Stay, so one such text would break the exact comparisons of the
    /// test.
    /// </summary>
    private sealed class Listener : KrBehaviour, IKrOnCollision, IKrOnTrigger
    {
        public readonly List<string> Told = [];

        public KrPhysicsCallback CollisionCallback { get; set; }

        public KrPhysicsCallback TriggerCallback => KrPhysicsCallback.Enter | KrPhysicsCallback.Exit;

        public KrOnCollision? CollisionComponent { get; set; }

        public KrOnTrigger? TriggerComponent { get; set; }

        public required SceneObject TargetSceneObject { get; init; }

        public void HandleCollisionComponent(bool activate) { }

        public void HandleTriggerComponent(bool activate) { }

        public void KrOnCollisionEnter(Collision collision) => Told.Add($"hit {collision.Object.Name}");

        public void KrOnCollisionStay(Collision collision) => Told.Add("stay");

        public void KrOnCollisionExit(Collision collision) => Told.Add("parted");

        public void KrOnTriggerEnter(Collider other) => Told.Add($"{other.Object.Name} in");

        public void KrOnTriggerStay(Collider other) => Told.Add("stay");

        public void KrOnTriggerExit(Collider other) => Told.Add($"{other.Object.Name} out");
    }

    [Fact]
    public void Relays_pass_on_what_was_asked_for()
    {
        Box("ground", new(50, 0, 50));
        SceneObject falling = Box("crate", new(50, 3, 50));
        falling.Add<Body>();
        // A thin trigger in the path of the crate, which falls from y = 3 through y = 2 and comes
        // to rest on the ground. One fall thus gives an enter and an exit here and a hit below.
        SceneObject gate = Box("gate", new(50, 2, 50), box =>
        {
            box.IsTrigger = true;
            box.Size = new(1, 0.1f, 1);
        });
        Listener sound = new() { TargetSceneObject = falling, CollisionCallback = KrPhysicsCallback.Enter };
        Listener other = new() { TargetSceneObject = falling, CollisionCallback = KrPhysicsCallback.Enter };
        Listener watch = new() { TargetSceneObject = gate };
        KrOnCollision.AddCollisionComponent(sound);
        KrOnCollision.AddCollisionComponent(other);
        // Adding the same listener again must not make another relay, or "hit ground" would be
        // told twice. Two listeners on one object still get one relay each.
        KrOnCollision.AddCollisionComponent(sound);
        KrOnTrigger.AddTriggerComponent(watch);
        Assert.Equal(2, falling.GetAll<KrOnCollisionN>().Count);

        GameLoop.Run(2);

        Assert.Equal("hit ground", Assert.Single(sound.Told));
        Assert.Equal("hit ground", Assert.Single(other.Told));
        Assert.Equal(["crate in", "crate out"], watch.Told);

        sound.CollisionComponent!.RemoveCollisionComponent();
        Assert.Null(sound.CollisionComponent);
        // The relay is counted after a short run, which leaves the loop time to carry out the
        // removal.
        GameLoop.Run(0.1f);
        Assert.Single(falling.GetAll<KrOnCollision>());
    }

    [Fact]
    public void Boxes_of_colliders()
    {
        BoxCollider box = Box("box", new(10, 10, 10), b =>
        {
            b.Center = new(0, 0, 3);
            b.Size = new(4, 2, 2);
        }).Get<BoxCollider>()!;
        Assert.Equal(4, box.GetShpereRadius(), 1e-4f);
        // The world centre is (10, 10, 13) and the size along X is 4, so X reaches from 8 to 12
        // and the border counts as inside. 12.4 lies 0.4 outside, which a tolerance of 0.5 covers.
        Assert.True(box.Contains(new(12, 10, 13)));
        Assert.True(box.Contains(new(12.4f, 10, 13), 0.5f));
        Assert.False(box.Contains(new(12.4f, 10, 13)));
        Assert.True(new KrBounds(new(4, 2, 2), new(0, 0, 3)).Equals(box));
    }
}
