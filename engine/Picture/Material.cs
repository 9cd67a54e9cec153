using System.Numerics;

namespace Kr.Engine;

/// <summary>A shader value's name as a number, looked up once and kept.</summary>
public readonly record struct ShaderValue(int Id)
{
    private static readonly Dictionary<string, int> ids = [];
    private static readonly List<string> names = [];

    public static ShaderValue Of(string name)
    {
        lock (ids)
        {
            if (ids.TryGetValue(name, out int id)) return new(id);
            names.Add(name);
            return new(ids[name] = names.Count - 1);
        }
    }

    public string Name { get { lock (ids) return names[Id]; } }

    public static implicit operator ShaderValue(string name) => Of(name);
}

/// <summary>Values for a shader by name: of a material, of one renderer, or of all (see <see cref="ShaderGlobals"/>).</summary>
public class ShaderValues
{
    private readonly Dictionary<int, Vector4> vectors = [];
    private readonly Dictionary<int, Matrix4x4> matrices = [];
    private readonly Dictionary<int, object?> textures = [];

    public int Version { get; private set; }

    public void Set(ShaderValue name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Set(ShaderValue name, Color value) => Set(name, (Vector4)value);

    public void Set(ShaderValue name, Vector4 value)
    {
        if (vectors.TryGetValue(name.Id, out Vector4 old) && old == value) return;
        vectors[name.Id] = value;
        Version++;
    }

    public void Set(ShaderValue name, Matrix4x4 value) { matrices[name.Id] = value; Version++; }

    public void Set(ShaderValue name, Texture? value) { textures[name.Id] = value; Version++; }

    public float GetFloat(ShaderValue name) => GetVector(name).X;

    public Vector4 GetVector(ShaderValue name) => vectors.GetValueOrDefault(name.Id);

    public Matrix4x4 GetMatrix(ShaderValue name) => matrices.TryGetValue(name.Id, out Matrix4x4 m) ? m : Matrix4x4.Identity;

    public Texture? GetTexture(ShaderValue name) => textures.GetValueOrDefault(name.Id) as Texture;

    public bool Has(ShaderValue name) => vectors.ContainsKey(name.Id) || textures.ContainsKey(name.Id) || matrices.ContainsKey(name.Id);

    public void Clear() { vectors.Clear(); matrices.Clear(); textures.Clear(); Version++; }

    protected void CopyFrom(ShaderValues other)
    {
        foreach (var (k, v) in other.vectors) vectors[k] = v;
        foreach (var (k, v) in other.matrices) matrices[k] = v;
        foreach (var (k, v) in other.textures) textures[k] = v;
        Version++;
    }
}

/// <summary>Values that every shader sees.</summary>
public static class ShaderGlobals
{
    public static readonly ShaderValues Values = new();

    private static readonly HashSet<string> keywords = [];

    public static void Enable(string keyword, bool on) { if (on) keywords.Add(keyword); else keywords.Remove(keyword); }

    public static bool IsEnabled(string keyword) => keywords.Contains(keyword);
}

/// <summary>A shader with its values; shared by all renderers that hold it.</summary>
public sealed class Material : EngineObject
{
    private readonly HashSet<string> keywords = [];

    public Material(string shader, string name = "") => (Shader, Name) = (shader, name);

    /// <summary>Name of the shader program; one that does not exist draws like "World" and is logged once.</summary>
    public string Shader { get; set; }

    public ShaderValues Values { get; } = new MaterialValues();

    /// <summary>Below 2500 opaque, from 3000 blended, drawn in rising order.</summary>
    public int Queue { get; set; } = 2000;

    public void Enable(string keyword, bool on = true) { if (on) keywords.Add(keyword); else keywords.Remove(keyword); }

    public bool IsEnabled(string keyword) => keywords.Contains(keyword);

    public Material Copy()
    {
        var copy = new Material(Shader, Name) { Queue = Queue };
        ((MaterialValues)copy.Values).Take(Values);
        foreach (string k in keywords) copy.keywords.Add(k);
        return copy;
    }

    private sealed class MaterialValues : ShaderValues { public void Take(ShaderValues other) => CopyFrom(other); }
}
