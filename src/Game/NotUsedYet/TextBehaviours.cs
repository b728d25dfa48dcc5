using Engine.Interface;

namespace GameCore
{
    /// <summary>Names the scene that the player is in.</summary>
    public sealed class SceneNameText : Scenelet
    {
        protected override void OnStart() =>
            Self.Require<Text>().Value = World.Scenes.Active.Name.AddSpacesToSentence(preserveAcronyms: true);
    }

    /// <summary>Shows how many frames the game reaches in a second, smoothed.</summary>
    public sealed class FPSDisplayer : Scenelet
    {
        float deltaTime;
        Text textPro = null!;

        protected override void OnStart() => textPro = Self.Require<Text>();

        protected override void OnUpdate()
        {
            deltaTime += (World.Time.RealDelta - deltaTime) * 0.1f;
            textPro.Value = $"{1 / deltaTime:0.} fps ({deltaTime * 1000:0.0} ms)";
        }
    }
}

namespace _Scripts.GameCore.Editor
{
    /// <summary>Shows the text of a key, if it is one of those that it answers to.</summary>
    public sealed class TextChanger : Scenelet
    {
        public required Text replacedText;
        public required List<string> localizedKeys;

        /// <summary>It follows the language from then on.</summary>
        public void Setup(string key)
        {
            if (localizedKeys.Contains(key)) replacedText.Key = key;
        }
    }
}
