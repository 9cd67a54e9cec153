using Kr.Persistence;

namespace Kr.Vegetation;

/// <summary>The kinds of trees and bushes that grow in the world, by the ids that its data holds.</summary>
public sealed class KrVegetationMeshData
{
    public sealed class TreeData
    {
        public int treeId;
        public string guid = "";

        /// <summary>One for each level of detail, the finest first.</summary>
        public Mesh[] mesh = [];

        public KrMaterials[] materials = [];

        /// <summary>It holds up no machine, but falls over.</summary>
        public bool isSlender;

        // Filled in while the game runs.
        public Material[] runtimeMaterials = [];
        public int[] camEvents = [];
    }

    public sealed class BushData
    {
        public int bushId;
        public string guid = "";
        public Mesh? mesh, farMesh;
        public KrMaterials material;

        // Filled in while the game runs.
        public Material? runtimeMaterial;
        public int camEvent;
    }

    public List<TreeData> data = [];
    public List<BushData> bushData = [];
}
