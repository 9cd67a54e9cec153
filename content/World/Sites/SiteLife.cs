using Kr.Persistence;

namespace Kr.Content.World.Sites;

/// <summary>All that moves on a finished site: its visitors, and parts of what was built.</summary>
internal sealed class SiteLife : Component
{
    /// <summary>Brings a site to life that has changed, and takes away what lived there.</summary>
    /// <param name="things">All that stands on the site now.</param>
    public static void Come(SceneObject world, string site, IReadOnlyList<KrSceneryData> things)
    {
        foreach (SiteLife old in world.GetAllInChildren<SiteLife>())
            if (old.Object.Name == site) old.Object.Destroy();
        foreach (KrSceneryData thing in things)
        {
            if (thing is not ({ people.Length: > 0 } or { moving.Length: > 0 })) continue;
            var here = new SceneObject(site, world);
            here.Transform.SetPose(thing.position, thing.rotation);
            here.Add<SiteLife>();
            Join(here, thing.people ?? [], thing.moving ?? []);
        }
    }

    /// <summary>Puts them on something that a mission shows, or that moves itself. They go with it.</summary>
    public static void Join(SceneObject thing, KrCrowdData[] people, KrMovingData[] moving)
    {
        foreach (KrCrowdData crowd in people) new SceneObject("Visitors", thing).Add<SiteVisitors>().Show(crowd);
        foreach (KrMovingData part in moving) new SceneObject("Moving", thing).Add<SitePart>().Show(part);
    }
}
