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
