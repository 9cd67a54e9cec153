using Kr.Mission;
using Kr.Persistence;

namespace Kr.Content.World.Sites;

/// <summary>
/// Moves a part of what was built, such as a carousel or a van on a new road, while the camera is near. From afar it stands as it will when
/// the film is long over: nothing waits in the middle of a road.
/// </summary>
internal sealed class SitePart : Component, IFrameHook
{
    /// <summary>Metres from the camera within which it moves, and at which its coarse mesh takes over.</summary>
    private const float Seen = 200, Reach = 55;

    private KrMovingData? data;
    private SceneObject? part;
    private bool isSeen = true;

    public void Show(KrMovingData moving)
    {
        data = moving;
        Transform.SetLocalPose(moving.Place, moving.Turn);
        Transform.LocalScale = new(moving.Scale);
        part = new("Part", Object);
        if (moving.Mesh.Indices.Length > 0)
            part.Add<MeshRenderer>(renderer =>
            {
                renderer.Mesh = moving.Mesh;
                renderer.FarMesh = moving.FarMesh;
                renderer.FarDistance = Reach + moving.Mesh.Bounds.Size.Length() / 2;
                renderer.Material = Models.Material;
            });
        SiteLife.Join(part, moving.People, moving.Parts);
        Move(KrFilmClock.Seconds);
    }

    public void OnFrame()
    {
        Camera? camera = Camera.Main;
        bool wasSeen = isSeen;
        isSeen = camera && Vector3.DistanceSquared(camera.Transform.Position, Transform.Position) < Seen * Seen;
        if (isSeen) Move(KrFilmClock.Seconds);
        else if (wasSeen) Move(KrFilmClock.LongOver);
    }

    private void Move(double seconds)
    {
        var pose = data!.Move(seconds);
        part!.SetActive(pose is not null);
        if (pose is { } now) part.Transform.SetLocalPose(now.Place, now.Turn);
    }
}
