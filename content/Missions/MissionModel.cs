using Kr.Content.World.Buildings;

namespace Kr.Content.Missions;

/// <summary>
/// Something that a mission shows. It takes up to some ten megabytes, so only those who hold its <see cref="Look"/> keep it in memory.
/// </summary>
internal sealed class MissionModel(string name, Action<Form> build)
{
    private readonly Lock gate = new();
    private readonly WeakReference<Lazy<Structure>?> last = new(null);

    /// <summary>Modelled when its value is first wanted, and again after everybody has let go of it. Any thread may ask.</summary>
    public Lazy<Structure> Look
    {
        get
        {
            lock (gate)
            {
                if (last.TryGetTarget(out Lazy<Structure>? known)) return known;
                var look = new Lazy<Structure>(() => new(name, build));
                last.SetTarget(look);
                return look;
            }
        }
    }
}
