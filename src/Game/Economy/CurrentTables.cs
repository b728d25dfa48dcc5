public static class CurrentTables
{
    extension(GameTables)
    {
        /// <summary>Those of the world that runs.</summary>
        public static GameTables Current => GameTables.Of(World.Current.Options.AssetFolder);
    }
}
