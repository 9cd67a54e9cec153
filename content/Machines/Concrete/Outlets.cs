using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>What turns the end of a chute, a hose or a bucket into an outlet for concrete.</summary>
internal static class Outlets
{
    /// <summary>Called after the holder, whose concrete a saved game brings back before it pours.</summary>
    private const int OrderAfterHolder = 1;

    private static readonly Color wet = new(0.42f, 0.42f, 0.40f);

    /// <summary>An outlet that looks along its forward axis.</summary>
    /// <param name="speed">Metres per second with which concrete leaves.</param>
    /// <param name="width">Of the stream.</param>
    public static KrConcretePouringComponent AddConcreteOutlet(
        this KrConcreteGathererComponent holder, SceneObject at, uint uid, float speed, float width, Action<KrConcretePouringComponent> set)
    {
        KrGrainEmitter grains = at.Add<KrGrainEmitter>(g =>
        {
            g.startSpeed = speed;
            g.box = new(width, width, 0);
        });
        Particles stream = AddStream(new SceneObject("Stream", at), speed, width);
        KrConcretePouringComponent outlet = at.Add<KrConcretePouringComponent>(o =>
        {
            o.machineState = holder.machineState;
            o.componentOrder = holder.componentOrder + OrderAfterHolder;
            o.componentUID = uid;
            o.componentParticleSystem = grains;
            o.fxParticleSystem = stream;
            o.raycastTransform = at.Transform;
            o.indicatorIfActiveOnly = false;
            set(o);
        });
        outlet.AddConcrete();
        holder.pouringComponent = outlet;
        return outlet;
    }

    /// <summary>What the player sees of the falling concrete.</summary>
    private static Particles AddStream(SceneObject at, float speed, float width) => at.Add<Particles>(p =>
    {
        p.PlaysAtOnce = false;
        p.Rate = 90;
        p.StartColor = wet;
        p.StartSize = width * 1.3f;
        p.StartSpeed = speed;
        p.StartLife = 0.75f;
        p.Gravity = 1;
        p.Spread = 3;
        p.Variation = 0.35f;
        p.Box = new(width, width * 0.5f, 0);
        p.MostAlive = 120;
        p.ColorOverLife = new((0, Color.White), (0.85f, Color.White), (1, new(1, 1, 1, 0)));
    });

    /// <summary>Concrete that slides down a chute, along the forward axis.</summary>
    public static Particles AddSlidingConcrete(SceneObject at, float speed, float width) => at.Add<Particles>(p =>
    {
        p.PlaysAtOnce = false;
        p.Rate = 45;
        p.StartColor = wet;
        p.StartSize = width;
        p.StartSpeed = speed;
        p.Spread = 1;
        p.Variation = 0.15f;
        p.Box = new(width * 0.4f, 0.02f, 0);
        p.MostAlive = 160;
        p.ColorOverLife = new((0, new(1, 1, 1, 0)), (0.1f, Color.White), (1, Color.White));
    });
}
