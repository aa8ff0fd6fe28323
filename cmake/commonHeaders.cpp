// Nothing of its own: the precompiled headers are made with this file and shared by all folders.
