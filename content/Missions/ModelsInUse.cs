using Kr.Content.World.Buildings;

namespace Kr.Content.Missions;

/// <summary>Keeps all that a mission shows in memory until the mission is over, so that no step has to wait for it.</summary>
internal sealed class ModelsInUse : Component
{
    public Lazy<Structure>[] Looks { get; set; } = [];

    /// <summary>Others may still hold the mission's objects.</summary>
    protected override void OnDestroy() => Looks = [];
}
