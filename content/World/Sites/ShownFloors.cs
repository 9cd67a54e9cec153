using Kr.Persistence;

namespace Kr.Content.World.Sites;

/// <summary>No grass grows through the floors and ponds of something that a mission shows, for as long as it stands.</summary>
internal sealed class ShownFloors : Component
{
    /// <summary>Only one mission runs at a time, and each shows one finished site.</summary>
    private const string Shown = "Shown by a mission";

    private OpenWorld? world;

    protected override void OnStart()
    {
        world = Scenes.FindAll<OpenWorld>().FirstOrDefault();
        if (!world) return;
        world!.Cover(Shown, [new KrSceneryData
        {
            mesh = Object.Get<MeshRenderer>()!.Mesh!,
            position = Transform.Position,
            rotation = Transform.Rotation,
        }]);
    }

    protected override void OnDestroy()
    {
        if (world) world!.Cover(Shown, []);
    }
}
