using Kr.Content.Cargo;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Takes the pictures of cargo that the menus show, in a bare hall. Run it when a kind looks different, as in
/// "./journeys --keep TakesCargoPictures/Wood_01".
/// </summary>
public sealed class TakesCargoPictures : Journey, IKeepsPictures
{
    /// <summary>As in a shop: a little used, not filthy.</summary>
    private const float Dirt = 0.3f;

    public override IEnumerable<string> Cases => Goods.Cargo.Select(static good => good.Id);

    public override bool IsLong => true;

    public KeptPicture PlaceOf(string picture) => new($"content/Pictures/UI/Cargo/{Case}.webp", Width: 560, Quality: 84);

    public override (int Width, int Height) WindowSize => (1120, 660);

    protected override void Begin() => Studio.Prepare();

    protected override void Play()
    {
        var studio = new Studio();
        SceneObject piece = Models.Create(Case)!;
        foreach (MeshRenderer part in piece.GetAllInChildren<MeshRenderer>()) part.Dirt = Dirt;
        AwaitModels();
        Steps(3);
        studio.Look(piece);
        Steps(2);
        Picture("card");
    }
}
