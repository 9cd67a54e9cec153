using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Takes the pictures of machines that the menus show, in a bare hall. Run it when a machine looks different, as in
/// "./journeys --keep TakesPictures/Dunmar_E34_Excavator".
/// </summary>
public sealed class TakesPictures : Journey, IKeepsPictures
{
    public override IEnumerable<string> Cases => AllModels.Machines;

    public override bool IsLong => true;

    public KeptPicture PlaceOf(string picture) => new($"content/Pictures/UI/Machines/{Case}.webp", Width: 840, Quality: 88);

    public override (int Width, int Height) WindowSize => (1120, 660);

    protected override void Begin() => Studio.Prepare();

    protected override void Play()
    {
        var studio = new Studio();
        SceneObject machine = Models.Create(Case)!;
        SceneObject? hook = machine.Get<ModelRig>()!.Find("Hook");
        if (hook) hook.SetActive(false); // its ropes are the game's
        AwaitModels();
        Steps(3);
        studio.Look(machine);
        Steps(2);
        Picture("card");
    }
}
