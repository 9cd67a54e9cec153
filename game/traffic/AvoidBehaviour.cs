namespace ZelBoids;

/// <summary>Birds keep away from whatever carries this.</summary>
public sealed class AvoidBehaviour : Component
{
    internal static readonly List<AvoidBehaviour> All = [];

    /// <summary>Metres.</summary>
    public float radius = 17;

    protected override void OnEnable() => All.Add(this);

    protected override void OnDisable() => All.Remove(this);
}
