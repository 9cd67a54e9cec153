using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Takes the pictures of machines that the menus show, in a bare hall. Run it when a machine looks different; then
/// "convert out/TakesPictures-NAME.png -resize 840 -quality 88 content/Pictures/UI/Machines/NAME.webp" keeps one.
/// </summary>
public sealed class TakesPictures : Journey
{
    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize => (1120, 660);

    protected override void Begin() => Studio.Prepare();

    protected override void Play()
    {
        var studio = new Studio();
        foreach (string name in AllModels.Machines)
        {
            SceneObject machine = Models.Create(name)!;
            SceneObject? hook = machine.Get<ModelRig>()!.Find("Hook");
            if (hook) hook.SetActive(false); // its ropes are the game's
            AwaitModels();
            Steps(3);
            studio.Look(machine);
            Steps(2);
            Picture(name);
            machine.DestroyNow();
        }
    }
}
