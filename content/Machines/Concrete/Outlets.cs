namespace Kr.Content.Machines;

/// <summary>What turns the end of a chute, a hose or a bucket into an outlet for concrete.</summary>
internal static class Outlets
{
    /// <summary>After the holder, whose concrete a saved game brings back before it pours, and after chutes and arms.</summary>
    private const int Order = 56;

    private static readonly Lazy<Mesh> lump = new(MakeLump);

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
            o.componentOrder = Order;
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
        Lumps(p, width * 0.6f);
        p.Stretch = 0.6f;
        p.Rate = 260;
        p.StartSpeed = speed;
        p.StartLife = 0.75f;
        p.Gravity = 1;
        p.Spread = 4;
        p.Box = new(width * 0.8f, width * 0.4f, 0);
        p.MostAlive = 240;
    });

    /// <summary>Concrete that slides down a chute, along the forward axis.</summary>
    public static Particles AddSlidingConcrete(SceneObject at, float speed, float width) => at.Add<Particles>(p =>
    {
        Lumps(p, width * 0.8f);
        p.Rate = 60;
        p.StartSpeed = speed;
        p.Spread = 1;
        p.Box = new(width * 0.7f, 0.02f, 0);
        p.MostAlive = 160;
    });

    private static void Lumps(Particles p, float size)
    {
        p.PlaysAtOnce = false;
        p.Mesh = lump.Value;
        p.StartSize = size;
        p.Variation = 0.3f;
        p.ColorOverLife = new();
    }

    /// <summary>A drop about a metre wide, which the particles make smaller.</summary>
    private static Mesh MakeLump()
    {
        var form = new Form();
        form.Use(Paints.FreshConcrete).Lathe((-0.5, 0, 0), (0.5, 0, 0), 7, (0, 0), (0.1, 0.3), (0.38, 0.45), (0.7, 0.36), (1, 0));
        return GameAxes.MeshOf("Drop of concrete", form);
    }
}
