// What callers hear when the backend refuses, or can't be reached.
global using OnError = System.Action<VelnorHttpService.HttpErrorResultDto>;
