/*
 * Finds each concrete Sight in the assembly by reflection, so a new subclass with a parameterless
 * constructor joins without being listed, and hands their animations, sorted by Order, to one
 * controller.
 */
namespace Kr.Content.World.Sights;

/// <summary>Lets all sights travel. The third comes only now and then.</summary>
internal static class AllSights
{
    public static void PutUp(SceneObject world)
    {
        Sight[] all = [.. typeof(Sight).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(Sight)) && !type.IsAbstract)
            .Select(static type => (Sight)Activator.CreateInstance(type)!).OrderBy(static sight => sight.Order)];
        world.Add<KrAnimationController>(controller =>
        {
            controller.initOrder = KrBehaviour.InitOrder.Start;
            controller.animations = [.. all.Select(sight => sight.PutUp(world))];
        });
    }
}
