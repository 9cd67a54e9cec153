using System.Numerics;

namespace Kr.Engine;

/// <summary>How a material mixes with what was drawn before it.</summary>
public enum Blend { Opaque, Alpha, Add }

/// <summary>A shader with its values; shared by all renderers that hold it.</summary>
public sealed class Material : EngineObject
{
    private static int lastId;

    private readonly HashSet<string> keywords = [];
    private ShaderFamily? family;
    private string shader;
    private Blend blend;

    public Material(string shader, string name = "") => (this.shader, Name) = (shader, name);

    internal int Id { get; } = Interlocked.Increment(ref lastId);

    /// <summary>
    /// "World", "Ground", "Unlit" and so on (see <see cref="ShaderFamily"/>). What follows a slash is for the game to read and changes
    /// nothing in the picture: "World/NonLightmapped". A name that does not exist draws like "World" and is logged once.
    /// </summary>
    public string Shader
    {
        get => shader;
        set
        {
            shader = value;
            family = null;
        }
    }

    internal ShaderFamily Family => family ??= ShaderFamily.Find(shader);

    public ShaderValues Values { get; } = new MaterialValues();

    /// <summary>Order among opaque things, and order among blended ones; those of equal order are drawn far to near.</summary>
    public int Queue { get; set; } = 2000;

    public Blend Blend
    {
        get => blend;
        set
        {
            blend = value;
            if (value != Blend.Opaque && Queue < 2500) Queue = 3000;
        }
    }

    /// <summary>False shows it through everything that stands in front.</summary>
    public bool TestsDepth { get; set; } = true;

    public bool IsTwoSided { get; set; }

    internal bool IsBlended => blend != Blend.Opaque || !TestsDepth;

    /// <summary>Grows with every switched keyword.</summary>
    internal int KeywordVersion { get; private set; }

    public void Enable(string keyword, bool on = true)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword)) KeywordVersion++;
    }

    public bool IsEnabled(string keyword) => keywords.Contains(keyword);

    public Vector2 GetOffset(ShaderValue texture)
    {
        Vector4 place = Values.GetVector(ShaderValues.PlacementOf(texture));
        return new(place.Z, place.W);
    }

    public void SetOffset(ShaderValue texture, Vector2 offset)
    {
        ShaderValue place = ShaderValues.PlacementOf(texture);
        Vector4 old = Values.Has(place) ? Values.GetVector(place) : new(1, 1, 0, 0);
        Values.Set(place, new Vector4(old.X, old.Y, offset.X, offset.Y));
    }

    public Material Copy()
    {
        var copy = new Material(shader, Name) { Queue = Queue, blend = blend, TestsDepth = TestsDepth, IsTwoSided = IsTwoSided };
        ((MaterialValues)copy.Values).Take(Values);
        foreach (string k in keywords) copy.Enable(k);
        return copy;
    }

    private sealed class MaterialValues : ShaderValues { public void Take(ShaderValues other) => CopyFrom(other); }
}
