namespace Kr.Persistence;

// Renderers that are lent to whatever is to be seen now.
public sealed partial class KrPersistenceManager
{
    /// <summary>As many as the densest part of the world needs, so that none is made while the player drives.</summary>
    private const int PoolSize = 4000;

    private static readonly Queue<MeshRenderer> renderPool = [];

    /// <summary>Switched on, but without a mesh.</summary>
    public static MeshRenderer GetRenderer()
    {
        if (!renderPool.TryDequeue(out MeshRenderer? renderer)) renderer = NewRenderer("renderer");
        renderer.Enabled = true;
        return renderer;
    }

    /// <summary>The borrower switches it off.</summary>
    public static void ReturnRenderer(MeshRenderer renderer)
    {
        renderer.Object.Layer = 0;
        renderer.Values = null;
        renderer.Mesh = null;
        renderer.FarMesh = null;
        renderer.FarDistance = 0;
        renderer.EndDistance = 0;
        renderer.Tint = Color.White;
        renderer.Dirt = 1;
        renderer.IsCarried = false;
        renderer.Shown = 1;
        renderPool.Enqueue(renderer);
    }

    private void FillRendererPool()
    {
        while (renderPool.TryDequeue(out MeshRenderer? old))
            if (old) old.Object.Destroy();
        if (!HasTiles) return;
        for (int i = 0; i < PoolSize; i++) renderPool.Enqueue(NewRenderer("pooled"));
    }

    private static MeshRenderer NewRenderer(string name) =>
        new SceneObject(name, Instance.Object).Add<MeshRenderer>(static renderer => renderer.Enabled = false);
}
