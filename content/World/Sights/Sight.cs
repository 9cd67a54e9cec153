using Kr.Content.World.Buildings;

namespace Kr.Content.World.Sights;

/// <summary>Something that travels round the world on a way of its own. A new one is a class in a file of its own.</summary>
internal abstract class Sight
{
    /// <summary>Its place in the order in which they are built.</summary>
    public abstract int Order { get; }

    /// <summary>Metres a second.</summary>
    protected abstract float Speed { get; }

    /// <summary>Metres from its middle to its ends.</summary>
    protected abstract float Reach { get; }

    /// <summary>East, height above the sea, and north.</summary>
    protected abstract Vector3[] Way { get; }

    /// <summary>Its nose looks along +x.</summary>
    protected abstract void Build(Form f);

    /// <summary>What moves on it.</summary>
    protected virtual void AddParts(SceneObject thing) { }

    protected virtual void Move(SceneObject thing, float time) { }

    public KrAnimationController.AnimationContainer PutUp(SceneObject world)
    {
        string name = GetType().Name, path = "Sights/" + name;
        var look = new Lazy<Structure>(() => new Structure(name, Build));
        Resources.Register(path, () =>
        {
            var thing = new SceneObject(name);
            Show(thing, look.Value);
            AddParts(thing);
            return thing;
        });
        KrSpline way = new SceneObject(name + "'s way", world).Add<KrSpline>(spline => spline.points = Way);
        way.Parametrize(50);
        return new()
        {
            path = way,
            resourcePath = path,
            speed = Speed * 100 / way.Length,
            radius = Reach,
            targetAnimation = Move,
        };
    }

    protected static void Show(SceneObject thing, Structure look) => thing.Add<MeshRenderer>(renderer =>
    {
        renderer.Mesh = look.Near;
        renderer.FarMesh = look.Far;
        renderer.FarDistance = 220;
        renderer.Material = Models.Material;
    });
}
