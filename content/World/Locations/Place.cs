namespace Kr.Content.World;

/// <summary>
/// One location of the world: where it lies, what stands on it, and all that the game's rules need to know of it. Places on it are given as
/// seen from its street: x to the right of the gate, z inwards, y up.
/// </summary>
public abstract class Place
{
    private readonly Lazy<YardPlan> yard;

    protected Place() => yard = new(() => new YardPlan(Id, Type, Area, Front, Cover, Dress, IsPit));

    /// <summary>Saved games know it. `Texts/en/locations` has its name, and `…_CameraText` with what the player is told of it.</summary>
    public abstract string Id { get; }

    public abstract KrLocationType Type { get; }

    /// <summary>Its edges lie on the 2.5 m lattice.</summary>
    public abstract Oblong Area { get; }

    public abstract Side Front { get; }

    public virtual Cover Cover => Cover.Asphalt;

    /// <summary>It is cut into its hill in benches.</summary>
    public virtual bool IsPit => false;

    public YardPlan Yard => yard.Value;

    /// <summary>What the player presses to open the location's menu: the building that bears its name.</summary>
    public abstract Plot House { get; }

    /// <summary>Metres.</summary>
    public virtual float HouseHeight => 9;

    /// <summary>Where goods are put down, if there are any.</summary>
    public virtual Plot? Goods => null;

    /// <summary>The machine that is lent out only here.</summary>
    public virtual KrMachine.MachineID LentMachine => KrMachine.MachineID.Undefined;

    public virtual IEnumerable<Chute> Chutes => [];

    /// <summary>The middle of the bay in which the plant buys loose material.</summary>
    public virtual Vector3? Tip => null;

    /// <summary>The flight that shows the location when it is found.</summary>
    public abstract Film Film { get; }

    /// <summary>What is heard here.</summary>
    public abstract Soundscape Sounds { get; }

    /// <summary>Paths of sounds that belong to its surroundings.</summary>
    public virtual string[] Nearby => [];

    /// <summary>What its people do there all day. They step aside for machines.</summary>
    public virtual Errand[] Errands => [];

    /// <summary>Puts everything that stands there in its place.</summary>
    protected abstract void Dress(Dresser d);

    /// <summary>Adds what players work with there.</summary>
    /// <param name="street">Looks inwards from the middle of the place's street side.</param>
    internal virtual void Equip(SceneObject street) { }
}
