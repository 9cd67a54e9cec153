/*
 * Keeps vectors, matrices and textures in three tables keyed by the name's number, so one name can
 * hold a value of each kind at once. Setters raise Version, by which a reader can notice a change
 * without comparing the tables. Getters fall back to a neutral value for an unset name, while Has
 * and TryGet tell unset from set. Nothing here takes a lock.
 */
using System.Numerics;

namespace Kr.Engine;

/// <summary>Values for a shader by name: of a material, of one renderer, or of all (see <see cref="ShaderGlobals"/>).</summary>
public class ShaderValues
{
    private static int lastId;

    /// <summary>
    /// Also holds texture placements, under the texture's number with bit 30 set, which keeps them
    /// apart from ordinary names.
    /// </summary>
    private readonly Dictionary<int, Vector4> vectors = [];
    private readonly Dictionary<int, Matrix4x4> matrices = [];
    private readonly Dictionary<int, Texture?> textures = [];

    /// <summary>Where a texture's scale (x, y) and offset (z, w) are kept. In a shader its name ends with "_At".</summary>
    internal static ShaderValue PlacementOf(ShaderValue texture) => new(texture.Id | 1 << 30);

    /// <summary>Tells equal sets of values apart when draws are sorted.</summary>
    internal int Id { get; } = Interlocked.Increment(ref lastId);

    public int Version { get; private set; }

    /// <summary>
    /// Shares its slot with vectors and colours of that name: setting 0.5 stores (0.5, 0, 0, 0).
    /// </summary>
    public void Set(ShaderValue name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Set(ShaderValue name, Color value) => Set(name, (Vector4)value);

    public void Set(ShaderValue name, Vector4 value)
    {
        if (vectors.TryGetValue(name.Id, out Vector4 old) && old == value) return;
        vectors[name.Id] = value;
        Version++;
    }

    public void Set(ShaderValue name, Matrix4x4 value)
    {
        // Unlike the other setters this compares nothing, so even an equal matrix raises Version.
        matrices[name.Id] = value;
        Version++;
    }

    public void Set(ShaderValue name, Texture? value)
    {
        // Compares references because a destroyed texture equals null. A null set for the first
        // time is stored, and Has then returns true.
        if (textures.TryGetValue(name.Id, out Texture? old) && ReferenceEquals(old, value)) return;
        textures[name.Id] = value;
        Version++;
    }

    public float GetFloat(ShaderValue name) => GetVector(name).X;

    public Vector4 GetVector(ShaderValue name) => vectors.GetValueOrDefault(name.Id);

    public Matrix4x4 GetMatrix(ShaderValue name) => matrices.TryGetValue(name.Id, out Matrix4x4 m) ? m : Matrix4x4.Identity;

    public Texture? GetTexture(ShaderValue name) => textures.GetValueOrDefault(name.Id);

    public bool Has(ShaderValue name) => vectors.ContainsKey(name.Id) || textures.ContainsKey(name.Id) || matrices.ContainsKey(name.Id);

    internal bool TryGet(int id, out Vector4 value) => vectors.TryGetValue(id, out value);

    internal bool TryGet(int id, out Matrix4x4 value) => matrices.TryGetValue(id, out value);

    internal bool TryGet(int id, out Texture? value) => textures.TryGetValue(id, out value);

    public void Clear()
    {
        vectors.Clear();
        matrices.Clear();
        textures.Clear();
        Version++;
    }

    /// <summary>
    /// Merges: names that only this set has stay, shared ones are overwritten, and textures are
    /// taken by reference.
    /// </summary>
    protected void CopyFrom(ShaderValues other)
    {
        foreach (var (k, v) in other.vectors) vectors[k] = v;
        foreach (var (k, v) in other.matrices) matrices[k] = v;
        foreach (var (k, v) in other.textures) textures[k] = v;
        Version++;
    }
}
