using Kr.Content.Cargo;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Takes the pictures of cargo that the menus show. Run it when a kind looks different; then
/// "convert out/TakesCargoPictures-ID.png -resize 560 -quality 86 content/Pictures/UI/Cargo/ID.webp" keeps one.
/// </summary>
public sealed class TakesCargoPictures : Journey
{
    /// <summary>As in a shop: a little used, not filthy.</summary>
    private const float Dirt = 0.3f;

    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize => (1120, 660);

    protected override void Begin() => Studio.Prepare();

    protected override void Play()
    {
        var studio = new Studio();
        foreach (Good good in Goods.Cargo)
        {
            SceneObject piece = Models.Create(good.Id)!;
            foreach (MeshRenderer part in piece.GetAllInChildren<MeshRenderer>()) part.Dirt = Dirt;
            AwaitModels();
            Steps(3);
            studio.Look(piece);
            Steps(2);
            Picture(good.Id);
            piece.DestroyNow();
        }
    }
}
